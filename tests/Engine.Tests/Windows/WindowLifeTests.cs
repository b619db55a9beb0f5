using CommunityToolkit.Mvvm.Messaging;
using Quill.UI;
using Quill.UI.Animations;
using Tern.Engine.Ui;

namespace Tern.Engine.Tests;

public class WindowLifeTests : WindowTest
{
    [Fact]
    public void A_window_comes_and_goes_in_a_fixed_order()
    {
        var window = Make("a");
        window.EnterAnimation = new SAlphaAnimation(0, 1, 0.2f);
        window.ExitAnimation = new SAlphaAnimation(1, 0, 0.2f);
        SWindowManager.OnWindowShow += () => Notes.Add("OnWindowShow");
        SWindowManager.OnWindowClose += () => Notes.Add("OnWindowClose");

        window.Show();
        Assert.Equal(["CREATE_BEGIN", "CREATE_END"], Notes);
        Notes.Clear();
        Pass(1);
        Assert.Equal(["OnBeforeShow", "VISIBLE", "OnWindowShow", "VisibilityChanged", "ENTER_ANIMATION_BEGIN"], Notes);
        Assert.Equal(0, window.Frame.Alpha);
        Notes.Clear();
        Pass(3);
        Assert.Equal(["ENTER_ANIMATION_END", "OnShow", "OnActivate", "ACTIVATED"], Notes);
        Assert.Equal(1, window.Frame.Alpha);

        Notes.Clear();
        window.Hide();
        Pass(5);
        Assert.Equal(["OnPassivate", "PASSIVATED", "EXIT_ANIMATION_BEGIN", "OnBeforeClose", "EXIT_ANIMATION_END",
            "INVISIBLE", "OnWindowClose", "VisibilityChanged", "OnClose"], Notes);
        Assert.False(window.Visibility);
    }

    [Fact]
    public void A_window_whose_layout_has_clips_comes_and_goes_with_them()
    {
        AddLayouts("""<component name="Shop" size="600 400"><image name="sign" at="0 0 10 10" /></component>""");
        UiPackages.Current.Register("Test/Shop", () => new UiComponent
        {
            Motion = MotionTest.Read("""
                { "clips": [
                  { "name": "show", "length": 0.3, "tracks": [ { "part": "sign", "prop": "y", "keys": [[0, 50], [0.3, 0]] } ] },
                  { "name": "hide", "length": 0.2, "tracks": [ { "part": "m_sign", "prop": "y", "keys": [[0, null], [0.2, 90]] } ] } ] }
                """),
        });
        var window = new Window(Notes, SWindowType.FULL) { Layout = "Shop" };
        window.Show();
        var sign = (IClipPart)window.UI!.Part<UiImage>("sign");
        Pass(1);
        Assert.Equal(50, sign.Y);
        Assert.Equal(new System.Numerics.Vector2(540, 1080), window.UI!.ScreenCenter);
        Pass(4);
        Assert.Equal("ACTIVATED", Notes[^1]);
        window.Hide();
        Pass(4);
        Assert.True(window.Visibility);
        Pass(2);
        Assert.False(window.Visibility);
        Assert.Equal(90, sign.Y);
        window.Show(true);
        Pass(1);
        Assert.Equal(0, sign.Y);
    }

    [Fact]
    public void A_dismissed_window_is_gone_for_good()
    {
        var window = Make("a");
        window.Show(true);
        Pass(2);
        var heard = new List<SWindowState>();
        SWindow.Messenger.Register<SWindowStateEventArgs>(this, (_, change) => heard.Add(change.State));

        var dismissal = window.Dismiss(true);
        Assert.Same(dismissal, window.Dismiss(false));
        Assert.Throws<InvalidOperationException>(() => window.Show(true));
        Assert.Throws<ObjectDisposedException>(window.Create);
        Pass(2);
        Assert.True(dismissal.IsDone);
        Assert.Equal([SWindowState.PASSIVATED, SWindowState.INVISIBLE, SWindowState.DISMISS_BEGIN,
            SWindowState.DISMISS_END], heard);
        Assert.Equal(0, Manager.Count);
    }

    [Fact]
    public void A_visible_window_shown_again_leaves_first_and_a_hidden_one_has_nothing_to_hide()
    {
        var window = Make("a");
        window.Show(true);
        Assert.True(window.Hide(true).IsDone);
        Pass(2);
        Assert.True(window.Visibility);
        window.Show(true);
        Assert.False(window.Visibility);
        Pass(2);
        Assert.True(window.Visibility);
        Assert.Throws<InvalidOperationException>(() => Make("b").Hide(true));
    }

    [Fact]
    public void A_window_called_back_while_it_fades_out_closes_once()
    {
        var window = Make("a");
        window.ExitAnimation = new SAlphaAnimation(1, 0, 0.5f);
        window.Show();
        Pass(2);
        window.Hide();
        Pass(3);
        window.Show();
        Assert.False(window.Visibility);
        Pass(3);
        Assert.Equal("a*", Stack());
        Assert.Equal(1, window.Frame.Alpha);
        Assert.Single(Notes, "OnClose");
    }

    [Theory]
    [InlineData("OnBeforeShow")]
    [InlineData("OnShow")]
    [InlineData("OnBeforeClose")]
    [InlineData("OnClose")]
    [InlineData("OnDismiss")]
    public void A_failing_window_blocks_no_other(string hook)
    {
        var bad = new Window(Notes, SWindowType.DIALOG) { Name = "bad", Fault = hook };
        var good = Make("good");
        var shown = bad.Show(false);
        Pass(2);
        Assert.True(shown.IsDone);
        bad.Dismiss(false);
        good.Show(false);
        Pass(4);
        Assert.Equal("good*", Stack());
        Assert.Equal(1, Manager.Count);
        Assert.Contains("DISMISS_END", Notes);
    }
}
