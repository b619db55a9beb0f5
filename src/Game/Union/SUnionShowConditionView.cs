namespace tern.Game;

/// <summary>Celebrates that unions have opened, and leads to them.</summary>
public sealed class SUnionShowConditionView : SScreen<SUIUnionShowCondition>
{
    private const int UsualLevel = 5;

    /// <summary>From which level on there are unions.</summary>
    public static string Info => SLocalization.Inst.GetFormattedText("unionshowcondition.info",
        SGameConfig.Inst.UnionUnlockConditions.LastOrDefault(static condition => condition.IsLv)?.Value ?? UsualLevel);

    /// <summary>There are unions for the player, who has not turned to their page since.</summary>
    public static bool IsDue => SUnionView.Row.IsUnlocked && SPlayer.Inst.Connected && !SClientCfg.Inst.IsGuided(EGuideType.Union);

    /// <summary>Once, to who has not found a union yet.</summary>
    public static void Celebrate()
    {
        if (!IsDue) return;
        SClientCfg.Inst.SaveData(EGuideType.Union);
        if (SPlayer.Inst.Union == null) SViewCtl.Inst.uiUnionShowCondition.Show();
    }

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.m_gifts.m_textInfo.SetKey("unionshowcondition.open");
        UI.m_gifts.m_buttonJion.Command = new UiCommand(() =>
        {
            Root.Hide();
            SViewCtl.Inst.HallView.ScrollToPage(SHallPages.Union, true);
        });
    }

    protected internal override void OnShow() => UI.m_show.Play().Forget();
}
