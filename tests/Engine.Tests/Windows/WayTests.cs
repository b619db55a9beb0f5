using Quill.UI;
using Quill.UI.Animations;
using Tern.Engine.Ui;

namespace Tern.Engine.Tests;

/// <summary>From one window to the next: what goes stays until what comes stands.</summary>
public class WayTests : WindowTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_window_stays_until_the_next_one_stands_whichever_is_asked_for_first(bool hidesFirst)
    {
        var (last, next) = (Open("last"), New("next"));
        if (hidesFirst) last.Hide();
        next.Show();
        if (!hidesFirst) last.Hide();
        for (var frame = 0; frame < 12; frame++)
        {
            Pass(1);
            Assert.True(IsWhole(last) || IsWhole(next), $"frame {frame}");
        }
        Assert.Equal("next*", Stack());
    }

    [Fact]
    public void A_window_also_goes_when_the_next_one_fails()
    {
        var last = Open("last");
        last.Hide();
        new Window(Notes, SWindowType.FULL) { Name = "broken", Fault = "OnBeforeShow" }.Show();
        Pass(8);
        Assert.Equal("", Stack());
    }

    [Fact]
    public void A_window_waits_for_an_answer_but_not_for_ever()
    {
        var last = Open("last");
        var way = UiRoot.Current.Ways.Open();
        last.Hide();
        Pass(20);
        Assert.True(IsWhole(last));
        // No touch gets through it to what lies below.
        Assert.Same(UiRoot.Current, UiRoot.Current.NodeAt(new(540, 1080)));
        way.Dispose();
        Pass(4);
        Assert.False(last.Visibility);

        last = Open("last");
        using var lost = UiRoot.Current.Ways.Open();
        last.Hide();
        Pass(60);
        Assert.False(last.Visibility);
    }

    private static bool IsWhole(Window window) => window.Visibility && window.Frame.Alpha == 1;

    private Window Open(string name)
    {
        var window = New(name);
        window.Show();
        Pass(5);
        return window;
    }

    private Window New(string name)
    {
        var window = Make(name);
        window.SetFullScreen();
        (window.EnterAnimation, window.ExitAnimation) = (new SAlphaAnimation(0, 1, 0.3f), new SAlphaAnimation(1, 0, 0.2f));
        return window;
    }
}
