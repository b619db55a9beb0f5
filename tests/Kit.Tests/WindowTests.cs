/*
 * Checks windows, panels, popups and dialogs on the engine's test stage. WindowTest supplies the
 * stage, Make, AddLayouts, the shared Notes and Pass, which lets time go by; animations and layout
 * move on only when Pass is called.
 */
using Quill.UI;
using Quill.UI.Animations;
using Quill.UI.ViewModels;
using Tern.Engine.Tests;
using Tern.Engine.Ui;

namespace Tern.Kit.Tests;

public sealed class WindowTests : WindowTest
{
    /// <summary>
    /// The container counts as a window itself, hence 2 visible ones. A window on top takes
    /// activity from the container and the one inside, but the container remembers which was
    /// current.
    /// </summary>
    [Fact]
    public void A_container_leads_the_windows_inside()
    {
        var container = SWindowContainer.Create("places");
        var inner = Make("inner");
        inner.WindowManager = container;
        inner.Show(true);
        Pass(3);
        Assert.True(container.Activated && inner.Activated);
        Assert.Equal(2, SWindowManager.TotalVisibleCount);

        Make("over").Show(true);
        Pass(2);
        Assert.False(container.Activated || inner.Activated);
        Assert.Same(container.Current, inner);
    }

    /// <summary>
    /// Show during the exit fade has to cancel it, or the panel would close when the fade runs out.
    /// </summary>
    [Fact]
    public void A_panel_taken_back_while_it_fades_stays()
    {
        AddLayouts("""<component name="Panel" size="600 400" />""");
        var panel = new Panel(Notes)
        {
            EnterAnimation = new SAlphaAnimation(0, 1, 0.2f),
            ExitAnimation = new SAlphaAnimation(1, 0, 0.4f),
        };
        panel.Show();
        // OnShow is missing here because the enter animation is still running.
        Assert.Equal(["OnCreate", "OnBeforeShow"], Notes);
        Pass(3);
        panel.Hide();
        // A second Hide during the fade must do no harm.
        panel.Hide();
        Pass(2);
        Assert.True(panel.isShowing);
        panel.Show();
        Pass(9);
        Assert.True(panel.isShowing);
        Assert.Equal(1, panel.UI!.Alpha);

        Notes.Clear();
        // With true the panel closes without a fade, so both notes are there before any time
        // passes.
        panel.Hide(true);
        Assert.Equal(["OnBeforeClose", "OnClose"], Notes);
        Assert.False(panel.isShowing);
    }

    [Theory]
    [InlineData(0, 0, 0, 100)]
    [InlineData(3, 0, 20, 324)]
    [InlineData(5, 0, 0, 324)]
    [InlineData(8, 150, 20, 620)]
    public void A_popup_is_as_wide_as_its_items(int items, int viewWidth, int viewSpace, float width)
    {
        var popup = new UiComponent { Width = 100 };
        UiRoot.Current.Add(popup);
        var list = new UiComponent();
        popup.Add(list);
        for (var i = 0; i < items; i++) list.Add(new UiComponent());
        // The object is not kept, as only its effect counts: after one pass the popup has its
        // width. Without items the 100 set above stays.
        _ = new PopupWindow(popup, list, popup, viewWidth, viewSpace);
        Pass(1);
        Assert.Equal(width, popup.Width);
    }

    /// <summary>
    /// The Click handler throws, but nothing may come out of OnClick. Two answers raise a single
    /// change of Closed, and the result is 2.
    /// </summary>
    [Fact]
    public void A_dialog_closes_whatever_its_answer_sets_off()
    {
        var heard = new List<string>();
        var dialog = new SAlertDialogViewModel { Click = _ => throw new InvalidOperationException("A fault.") };
        dialog.PropertyChanged += (_, change) => heard.Add(change.PropertyName!);
        dialog.OnClick(-1);
        dialog.OnClick(2);
        Assert.True(dialog.Closed);
        Assert.Equal(2, dialog.Result);
        Assert.Equal(["Closed"], heard);
    }

    /// <summary>
    /// Writes each call into the list of the test, so that the order can be compared. UIName has to
    /// match the component in the layout the test adds.
    /// </summary>
    private sealed class Panel(List<string> notes) : SView
    {
        public override string UIPackageName => "Test";

        public override string UIName => "Panel";

        protected override void OnCreate() => notes.Add("OnCreate");

        protected override void OnBeforeShow() => notes.Add("OnBeforeShow");

        protected override void OnShow() => notes.Add("OnShow");

        protected override void OnBeforeClose() => notes.Add("OnBeforeClose");

        protected override void OnClose() => notes.Add("OnClose");
    }
}
