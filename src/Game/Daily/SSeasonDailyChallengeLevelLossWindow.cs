namespace tern.Game;

/// <summary>After a lost challenge: back to the calendar, or the same level again after an ad.</summary>
public sealed class SSeasonDailyChallengeLevelLossWindow : SDailyResultWindow<SSeasonDailyChallengeLevelLossWindow, SUISeasonDailyChallengeLevelLoss>
{
    protected override UiTransition Title => UI.m_GoTitle.m_show;

    protected override IEnumerable<UiButton> Exits => [UI.m_btnClose, UI.m_btnRestart];

    private static SSeasonDailyChallengeLevelLossViewModel Model => SUICtl.Inst.SeasonDailyChallengeLevelLossViewModel;

    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_btnClose.Command = Model.ClickClose;
        UI.m_btnRestart.Command = Model.ClickAd;
        var set = UI.CreateBindingSet(Model);
        set.On(model => model.CloseSuccessRequest, Hide);
        set.On(model => model.AdSuccessRequest, Hide);
        set.Build();
        UI.m_GoTitle.ClipSet!.Raised += static (operation, _) => SEffSound.Inst.Play(operation == "levelTilt" ? EEffSoundId.DailyChallengeLoss2 : EEffSoundId.DailyChallengeLoss1);
    }
}
