namespace tern.Game;

/// <summary>Tells in three steps how a contest works.</summary>
public sealed class SContestHelpView(SContest aContest) : SScreen<SUIContestHelp>
{
    private static readonly EEffSoundId[] notes = [EEffSoundId.OverTheFirstStar, EEffSoundId.OverTheSecondStar, EEffSoundId.OverTheThirdStar];

    protected internal override void OnCreate()
    {
        UI.m_contest.SelectedPage = aContest.Page;
        UI.m_title.Title!.SetKey(aContest.Title);
        UI.m_textTop.SetKey($"{aContest.HelpKey}.top");
        UI.m_textMiddle.SetKey($"{aContest.HelpKey}.middle");
        UI.m_textDown.SetKey($"{aContest.HelpKey}.down");
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.ClipSet!.Raised += static (operation, _) =>
        {
            if (operation.StartsWith("PlayHelp", StringComparison.Ordinal)) SEffSound.Inst.Play(notes[operation[^1] - '1']);
        };
    }

    protected internal override void OnShow()
    {
        SClientCfg.Inst.SaveData(aContest.Guide);
        UI.ClipSet!.Play("show").Forget();
    }
}
