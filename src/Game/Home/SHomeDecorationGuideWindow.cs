namespace tern.Game;

/// <summary>Introduces the rooms to furnish. Then a hand points at their button in the hall.</summary>
public sealed class SHomeDecorationGuideWindow : SDialog<SHomeDecorationGuideWindow, SUIHomeDecorationGuide>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        var model = SUICtl.Inst.HomeDecorationGuideViewModel;
        UI.m_buttonGreat.Command = model.ClickClose;
        var set = UI.CreateBindingSet(model);
        set.On(static model => model.CloseSuccessRequest, OnCloseSuccess);
        set.Build();
    }

    protected override void OnBeforeShow()
    {
        UI.m_textTitle.SetKey("homedecorationguide.title");
        UI.m_buttonGreat.Text = SLocalization.Inst.GetText("homedecorationguide.btn");
    }

    private void OnCloseSuccess()
    {
        Hide();
        SViewCtl.Inst.GuideView.SetData(EGuideType.HomeDecoration);
    }
}
