namespace tern.Game;

/// <summary>Celebrates a won challenge. The win has been settled before.</summary>
public sealed class SSeasonDailyChallengeLevelCompleteView : SDailyResultWindow<SSeasonDailyChallengeLevelCompleteView, SUISeasonDailyChallengeLevelComplete>
{
    protected override UiTransition Title => UI.m_GoTitle.m_show;

    protected override IEnumerable<UiButton> Exits => [UI.m_btnClose];

    private static SSeasonDailyChallengeLevelCompleteViewModel Model => SUICtl.Inst.SeasonDailyChallengeLevelCompleteViewModel;

    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_btnClose.Command = Model.ClickClose;
        var set = UI.CreateBindingSet(Model);
        set.On(model => model.CloseSuccessRequest, Hide);
        set.Build();
    }
}
