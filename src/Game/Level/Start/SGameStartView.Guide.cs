namespace tern.Game;

// The guides over the view. Each comes once in a player's life.
public sealed partial class SGameStartView
{
    private bool knowsCardChange;
    private bool knowsTimeAdd;

    /// <summary>What a guide points at.</summary>
    public UiNode? TargetOf(EGuideType aGuideType) => aGuideType switch
    {
        EGuideType.InitCardChange => UI.m_toggleItemHammer,
        EGuideType.InitTimeAdd => UI.m_toggleItemTime,
        EGuideType.StartButton => UI.m_buttonBegin,
        EGuideType.StartTip => UI.m_goWinInfo.m_btn_info,
        EGuideType.StartHard => UI.m_goTitleHard,
        _ => null,
    };

    /// <summary>The player has read it: a booster that was explained comes along.</summary>
    public void OnGuided(EGuideType aGuideType)
    {
        if (aGuideType == EGuideType.InitTimeAdd) timeAdd.Selected = true;
        if (aGuideType != EGuideType.InitCardChange) return;
        cardChange.Selected = true;
        ShowGuide(EGuideType.StartButton);
    }

    /// <summary>Before this show can count them as done.</summary>
    private void ReadGuides() =>
        (knowsCardChange, knowsTimeAdd) = (SClientCfg.Inst.IsGuided(EGuideType.InitCardChange), SClientCfg.Inst.IsGuided(EGuideType.InitTimeAdd));

    private async Task ComeUp()
    {
        // A guide points at what stands still.
        await UI.m_show.Play();
        if (!Root.Active) return;
        var due = SGameStartWindow.DueGuides(level).LastOrDefault();
        if (due == EGuideType.Normal && level.ShowId == SUIGoWinInfo.UnlockLv && !SClientCfg.Inst.IsGuided(EGuideType.StartTip)) due = EGuideType.StartTip;
        if (due != EGuideType.Normal) ShowGuide(due);
    }

    private static void ShowGuide(EGuideType guide)
    {
        SClientCfg.Inst.SaveData(guide);
        Flow.GuideView.SetData(guide);
    }
}
