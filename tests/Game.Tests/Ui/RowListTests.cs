using tern.Game;
using Tern.Engine.Ui;

namespace Tern.Tests;

public sealed class RowListTests
{
    private const string Broken = "broken";

    [Fact]
    public void Of_two_loads_the_later_one_wins_and_the_list_always_comes_back() => Play(static (play, list, rows) =>
    {
        var (first, second, failing) = (new TaskCompletionSource<string[]>(), new TaskCompletionSource<string[]>(), new TaskCompletionSource<string[]>());
        rows.Show(["old"]);
        var both = new[] { first, second }.Select(source => rows.Load(() => source.Task, rows.Show)).ToArray();
        play.Driver.Pass(0.1);
        Assert.Equal((true, 0), (rows.IsLoading, list.ItemCount));
        second.SetResult(["a", "b"]);
        play.Driver.Pass(0.1);
        first.SetResult(["late"]);
        play.Driver.Pass(0.1);
        Assert.Equal((false, 2, "a"), (rows.IsLoading, list.ItemCount, TitleAt(list, 0)));
        Assert.All(both, static load => Assert.True(load.IsCompletedSuccessfully));

        var failed = rows.Load(() => failing.Task, rows.Show);
        failing.SetException(new IOException());
        play.Driver.Pass(0.1);
        Assert.Equal((true, false), (failed.IsFaulted, rows.IsLoading));

        rows.Show([Broken, "whole"]);
        play.Driver.Frame();
        Assert.Equal((false, true), (list.ItemAt(0)!.Visible, list.ItemAt(1)!.Visible));
        rows.Show(["whole again", Broken]);
        play.Driver.Frame();
        Assert.Equal((true, false), (list.ItemAt(0)!.Visible, list.ItemAt(1)!.Visible));
    });

    [Fact]
    public void The_own_row_stays_in_view() => Play(static (play, list, rows) =>
    {
        var pin = SUIRankRow.CreateInstance()!;
        list.Parent!.Add(pin);
        rows.Pin(pin, static row => row == "30");
        var names = Enumerable.Range(0, 100).Select(static i => $"{i}").ToArray();
        rows.Show(names);
        Assert.Equal(("30", list.Y + list.Height - pin.Height), (pin.m_textName.Text, pin.Y));
        list.ScrollToItem(30, 0);
        play.Driver.Frame();
        Assert.Equal(list.ItemAt(30)!.ScreenCenter.Y, pin.ScreenCenter.Y, 1);
        list.ScrollToItem(99, 0);
        Assert.Equal(list.Y, pin.Y);

        // Who is not among the rows comes after them, and hides none.
        rows.Show(names[..20], "me");
        list.ScrollToItem(19, 0);
        play.Driver.Frame();
        Assert.Equal(("me", true), (pin.m_textName.Text, list.ItemAt(19)!.Y + list.ItemAt(19)!.Height <= pin.Y - list.Y));
        rows.Show(names[..20]);
        Assert.False(pin.Visible);
    });

    private static string TitleAt(UiList list, int index) => ((SUIRankRow)list.ItemAt(index)!).m_textName.Text;

    private static void Play(Action<GamePlay, UiList, SRowList<string, SUIRankRow>> test) => GamePlay.Run(play =>
    {
        play.Driver.WaitFor(static () => SLauncherCtl.Inst != null && SMainCtl.Inst.Prepared, "the hall");
        var place = new UiComponent();
        UiRoot.Current.Add(place);
        var list = new UiList { Item = "Screens/RankRow" };
        list.SetPosition(50, 200);
        list.SetSize(968, 900);
        place.Add(list);
        test(play, list, new SRowList<string, SUIRankRow>(list, static (row, item) => item.m_textName.Text = row == Broken ? throw new InvalidDataException() : row));
    }, lv: 5);
}
