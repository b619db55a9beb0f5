namespace tern.Game;

/// <summary>Introduces the rooms to furnish. Its button leads to theirs in the hall.</summary>
public sealed class SHomeDecorationGuideWindow : SDialog<SHomeDecorationGuideWindow, SUIHomeDecorationGuide>
{
    /// <summary>The same from the hall. Who has opened something meanwhile sees it at the next visit.</summary>
    public static async Task Introduce()
    {
        await SHomeRoomView.Load(Inst.UI);
        if (SViewCtl.Inst.IsHallAlone) await Open();
    }

    /// <summary>Comes up once its picture is there.</summary>
    public static new async Task Open()
    {
        await SHomeRoomView.Load(Inst.UI);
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
        SViewCtl.Inst.GuideView.SetData(EGuideType.HomeDecoration);
    }
}
