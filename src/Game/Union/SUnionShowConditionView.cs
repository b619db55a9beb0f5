namespace tern.Game;

/// <summary>Celebrates that unions have opened, and leads to them.</summary>
public sealed class SUnionShowConditionView : SScreen<SUIUnionCondition>
{
    private const int UsualLevel = 5;

    /// <summary>From which level on there are unions.</summary>
    public static string Info => SLocalization.Inst.GetFormattedText("unionshowcondition.info",
        SGameConfig.Inst.UnionUnlockConditions.LastOrDefault(static condition => condition.IsLv)?.Value ?? UsualLevel);

    /// <summary>Once, when there are unions for the player and they have not found one yet. True while it shows.</summary>
    public static bool Celebrate()
    {
        var (guides, flow) = (SClientCfg.Inst, SViewCtl.Inst);
        if (guides.IsGuided(EGuideType.Union) || !SUnionView.Row.IsUnlocked || !SPlayer.Inst.Connected) return false;
        guides.SaveData(EGuideType.Union);
        if (SPlayer.Inst.Union == null) flow.uiUnionShowCondition.Show();
        return flow.uiUnionShowCondition.Active;
    }

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.m_gifts.m_textInfo.Text = Info;
        UI.m_gifts.m_buttonJion.Command = new UiCommand(() =>
        {
            Root.Hide();
            SViewCtl.Inst.HallView.ScrollToPage(SHallPages.Union, true);
        });
    }

    protected internal override void OnShow() => UI.m_show.Play().Forget();
}
