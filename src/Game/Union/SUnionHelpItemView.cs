namespace tern.Game;

/// <summary>A member of the own union who asks for lives, and the button that gives one.</summary>
internal static class SUnionHelpItemView
{
    private static SPlayer Player => SPlayer.Inst;

    public static void SetData(SUnionAppeal appeal, SUIUnionHelpItem row)
    {
        var isOwn = appeal.accountId == Player.AccountId;
        var info = Player.Union?.GetMember(appeal.accountId)?.playerInfo ?? new SPlayerInfo { AccountId = appeal.accountId };
        row.m_whose.Set(isOwn);
        SViewCtl.LoadHeadImageByUid(row.m_imageHead.m_icon, SListedPlayer.Avatar(isOwn, info.Avatar));
        SViewCtl.SetTextAutoColorName(row.m_textName, SListedPlayer.Name(isOwn, info.Name), info.ColorName);
        row.m_sliderHelp.Value = appeal.helpTimes;
        var isHelped = appeal.Helped(Player.AccountId);
        row.m_buttonHelp.Text = SLocalization.Inst.GetText(isHelped ? "unionhelpitem.helped" : "unionhelpitem.btn.help");
        row.m_buttonHelp.Command = new UiCommand(() =>
        {
            if (!SViewCtl.Inst.UnionHelp(appeal.accountId)) return;
            SetData(appeal, row);
            Beat(row.m_heart).Forget();
        })
        { IsAllowed = !isHelped };
    }

    /// <summary>The life goes over.</summary>
    private static async Task Beat(UiNode heart)
    {
        Tweens.Kill(heart);
        heart.Scale = System.Numerics.Vector2.One;
        await Tweens.Scale(heart, 1.35f, 0.12f, Ease.OutQuad);
        await Tweens.Scale(heart, 1, 0.24f, Ease.OutBack);
    }
}
