namespace tern.Game;

/// <summary>Introduces the rooms to furnish, and leads to them.</summary>
public sealed class SHomeDecorationGuideWindow : SDialog<SHomeDecorationGuideWindow, SUIHomeDecorationGuide>
{
    /// <summary>Ends when the window and its picture are there.</summary>
    public static new Task Prepare() => SHomeRoomView.Load(Inst.UI);

    /// <summary>Comes up once its picture is there.</summary>
    public static new async Task Open()
    {
        await Prepare();
        await Inst.Show(false);
    }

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
        SHomeDecorationHall.Row.Press();
    }
}
