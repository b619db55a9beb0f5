using Quill.Common;
using Quill.UI;
using Tern.Engine.Ui;

namespace Tern.Engine.Tests;

public class WindowManagerTests : WindowTest
{
    [Theory]
    [InlineData(SWindowType.FULL, "new* old")]
    [InlineData(SWindowType.POPUP, "new*")]
    public void A_new_window_covers_a_full_one_and_ends_a_popup(SWindowType below, string expected)
    {
        var old = Make("old", below);
        old.Show(true);
        Make("new").Show(true);
        Pass(3);
        Assert.Equal(expected, Stack());
        Assert.Equal(below == SWindowType.POPUP, old.Dismissed);
    }

    [Theory]
    [InlineData(SWindowType.FULL, 1, "top* new low")]
    [InlineData(SWindowType.FULL, 9, "top* low new")]
    [InlineData(SWindowType.DIALOG, 2, "new* top low")]
    public void A_window_goes_to_the_layer_it_is_asked_for(SWindowType type, int layer, string expected)
    {
        Make("low").Show(true);
        Make("top").Show(true);
        Pass(4);
        Make("new", type).Show(true).AtLayer(layer);
        Pass(2);
        Assert.Equal(expected, Stack());
        var onScreen = Manager.Find(true).OfType<Window>().Reverse().Select(window => window.Frame);
        Assert.Equal(onScreen, UiRoot.Current.Children);
    }

    [Fact]
    public void The_caller_may_decide_what_becomes_of_the_window_below()
    {
        var old = Make("old");
        old.Show(true);
        Make("new").Show(true).Overlay((_, _) => SActionType.Hide);
        Pass(3);
        Assert.Equal("new*", Stack());
        Assert.False(old.Dismissed);
        Assert.Equal(2, Manager.Count);
    }

    [Fact]
    public void A_dialog_holds_back_shows_but_not_its_own_end()
    {
        var dialog = Make("dialog", SWindowType.DIALOG);
        dialog.Show(true);
        Pass(2);
        Make("next").Show(true);
        Pass(3);
        Assert.Equal("dialog*", Stack());
        dialog.Hide(true);
        Pass(3);
        Assert.Equal("next*", Stack());
    }

    [Fact]
    public void Queued_popups_take_turns_by_priority_and_only_a_dialog_goes_before()
    {
        var turns = new List<string>();
        var first = Make("first", SWindowType.QUEUED_POPUP);
        first.Show(true);
        Pass(2);
        foreach (var (name, priority) in new[] { ("a5", 5), ("b3", 3), ("c5", 5) })
            Make(name, SWindowType.QUEUED_POPUP, priority).Show(true);
        var dialog = Make("dialog", SWindowType.DIALOG);
        dialog.Show(true);
        Pass(3);
        Assert.Equal("dialog* first", Stack());
        dialog.Hide(true);
        for (var i = 0; i < 4; i++)
        {
            Pass(3);
            turns.Add(Stack());
            ((SWindow)Manager.Current!).Hide(true);
        }
        Assert.Equal(["first", "a5*", "c5*", "b3*"], turns);
    }

    [Fact]
    public void A_popup_shown_twice_in_a_row_stays()
    {
        Make("low").Show(true);
        Pass(2);
        var popup = Make("popup", SWindowType.POPUP);
        popup.Show(true);
        popup.Show(true);
        Pass(5);
        Assert.Equal("popup* low", Stack());
    }

    [Fact]
    public void Awaiting_a_show_resumes_when_it_is_through_whatever_a_callback_does()
    {
        async Task Open()
        {
            await Make("a").Show(false).OnFinish(() => throw new InvalidOperationException("A fault of the caller."))
                .OnFinish(() => Notes.Add("skipped"));
            Notes.Add("resumed");
        }
        var opening = Open();
        Pass(2);
        Assert.True(opening.IsCompletedSuccessfully);
        Assert.DoesNotContain("skipped", Notes);
        Assert.Equal("resumed", Notes[^1]);
    }

    [Fact]
    public void The_end_of_the_game_releases_who_waits()
    {
        async Task Open(SWindow window) => await window.Show(false);
        var dialog = Open(Make("dialog", SWindowType.DIALOG));
        Pass(2);
        var next = Open(Make("next"));
        Pass(2);
        SApplication.Current.Quit();
        Assert.True(dialog.IsCompletedSuccessfully);
        Assert.True(next.IsCanceled);
    }

    [Fact]
    public void A_running_transition_keeps_its_settings()
    {
        var window = Make("a");
        var show = window.Show(true);
        var order = new List<SWindowState>();
        show.OnStateChanged((_, state) => order.Add(state));
        Pass(2);
        Assert.Equal([SWindowState.VISIBLE, SWindowState.ACTIVATED], order);
        show.AtLayer(2);
        Assert.Equal(0, ((STransition)show).Layer);
        Assert.Same(SWindowManager.Create("one"), SWindowManager.Create("one"));
    }
}
