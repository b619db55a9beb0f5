namespace tern.Game;

/// <summary>The bar over the board of a daily challenge: its date, and how many goods are left. No clock runs here.</summary>
public sealed class SGameSeasonDailyTopBarView : SScreen<SUIGameSeasonDailyTop>
{
    private static SGameSeasonDailyTopViewModel Model => SUICtl.Inst.GameSeasonDailyTopViewModel;

    protected internal override void OnCreate()
    {
        UI.m_buttonHead.Command = Model.ClickHead;
        UI.m_buttonPause.Command = Model.ClickPause;
        var set = UI.CreateBindingSet(Model);
        set.Bind(UI.m_sliderCard).For(bar => bar.Max).To(model => model.CardCountMax);
        set.Bind(UI.m_sliderCard).For(bar => bar.Value).To(model => model.CardCount);
        set.On(model => model.PauseSuccessRequest, static () => SGamePauseWindow.Open().Forget());
        set.Build();
    }

    protected internal override void OnShow()
    {
        Model.Init();
        if (SGame.Inst.PlayLevel?.Userdata is SDailyChallengeDay day) UI.m_textLv.Text = $"{day.Month.Month:00}-{day.Day:00}";
        SViewCtl.LoadHeadImageByUid(UI.m_imageHead, SPlayer.Inst.Avatar);
    }
}
