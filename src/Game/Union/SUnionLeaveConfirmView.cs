namespace tern.Game;

/// <summary>What is asked before somebody leaves a union, or all do.</summary>
/// <param name="Title">Key of the text, as the others.</param>
/// <param name="Info">What it means.</param>
/// <param name="Confirm">Does it.</param>
/// <param name="Cancel">Leaves all as it is.</param>
/// <param name="Do">False when it is not possible.</param>
/// <param name="Member">Whom it is about; none for the union.</param>
public sealed record SUnionQuestion(string Title, string Info, string Confirm, string Cancel, Func<bool> Do, SPlayerInfo? Member = null)
{
    public static readonly SUnionQuestion Leave = new("unionleaveconfirm.title", "unionleaveconfirm.info", "unionleaveconfirm.btn.confirm",
        "unionleaveconfirm.btn.cancel", static () => SViewCtl.Inst.UnionLeave());

    public static readonly SUnionQuestion Dismiss = new("uniondismiss.title", "uniondismiss.info", "unionteaminfo.btn.dismiss", "uniondelete.btn.cancel",
        static () => SViewCtl.Inst.UnionDismiss());

    public static SUnionQuestion Remove(SUnionMember aMember) => new("uniondelete.title", "uniondelete.info", "uniondelete.btn.delete", "uniondelete.btn.cancel",
        () => SViewCtl.Inst.UnionKick(aMember.accountId), aMember.playerInfo);
}

/// <summary>Asks it. What lies behind follows the answer by itself.</summary>
public sealed class SUnionLeaveConfirmView : SScreen<SUIUnionLeaveConfirm>
{
    private SUnionQuestion question = SUnionQuestion.Leave;

    public static void Open(SUnionQuestion aQuestion)
    {
        var root = SViewCtl.Inst.uiUnionLeaveConfirm;
        root.View<SUnionLeaveConfirmView>().question = aQuestion;
        root.Show();
    }

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Command = UI.m_buttonCancel.Command = new UiCommand(Root.Hide);
        UI.m_buttonConfirm.Command = new UiCommand(() =>
        {
            question.Do();
            Root.Hide();
        })
        { MustBeRead = true };
    }

    protected internal override void OnShow()
    {
        foreach (var (label, key) in new (UiLabel, string)[]
        {
            (UI.m_textTitle, question.Title), (UI.m_buttonConfirm, question.Confirm), (UI.m_buttonCancel, question.Cancel),
        }) label.Text = SLocalization.Inst.GetText(key);
        UI.m_textInfo.Text = SLocalization.Inst.GetText(question.Info);
        UI.m_about.Set(question.Member != null);
        UI.m_imageBadge.Show(SViewCtl.GetUnionFlagSprite(SPlayer.Inst.Union?.badge ?? 0));
        SViewCtl.LoadHeadImageByUid(UI.m_imageHead.m_icon, question.Member?.Avatar);
        UI.m_textProName.Text = question.Member?.Name ?? "";
        UI.m_show.Play().Forget();
    }
}
