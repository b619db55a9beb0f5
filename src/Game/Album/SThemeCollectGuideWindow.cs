namespace tern.Game;

/// <summary>Tells that there is an album now. Then a hand points at its place in the hall.</summary>
public sealed class SThemeCollectGuideWindow : SDialog<SThemeCollectGuideWindow, SUIThemeCollectGuide>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        var model = SUICtl.Inst.ThemeCollectGuideViewModel;
        UI.m_buttonGreat.Command = model.ClickClose;
        var set = UI.CreateBindingSet(model);
        set.On(asked => asked.CloseSuccessRequest, OnCloseSuccess);
        set.Build();
    }

    private void OnCloseSuccess()
    {
        Hide();
        SViewCtl.Inst.GuideView.SetData(EGuideType.ThemeShow);
    }
}
