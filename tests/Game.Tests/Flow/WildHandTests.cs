using Quill.Common;
using tern.Game;
using Tern.Engine.Ui;

namespace Tern.Tests;

/// <summary>Somebody who presses whatever can be pressed, twice and in the middle of things, and looks away now and then.</summary>
public sealed class WildHandTests
{
    private const int Presses = 160;

    [Theory]
    [InlineData(7, 1)]
    [InlineData(30, 3)]
    public void A_wild_hand_finds_no_dead_end(int lv, int seed) => GamePlay.Run(play =>
    {
        var wild = new Random(seed);
        var way = new List<string>();
        play.WaitFor("buttonPlay");
        play.Driver.WaitFor(static () => SMainCtl.Inst.Prepared, "the hall");
        SPlayer.Inst.AddCoin(wild.Next(800));
        for (var i = 0; i < Presses; i++)
        {
            play.Driver.WaitFor(static () => Reachable(UiRoot.Current).Any(), "anything to press after " + string.Join(", ", way.TakeLast(10)));
            var buttons = Reachable(UiRoot.Current).ToList();
            var button = buttons[wild.Next(buttons.Count)];
            way.Add(button.Name);
            var at = button.ScreenCenter;
            play.Driver.Tap(at);
            if (wild.Next(4) == 0) play.Driver.Tap(at);
            if (SGame.Exist() && SGame.Inst.IsGameing) EndSomehow(play, wild);
            if (wild.Next(12) == 0)
            {
                SApplication.Current.SetPaused(true);
                SApplication.Current.SetPaused(false);
            }
            play.Driver.Pass(wild.NextDouble());
        }
        var faults = play.Test.Log.Errors.ToList();
        Assert.True(faults.Count == 0, string.Join("\n", [.. faults, "after " + string.Join(", ", way)]));
    }, lv: lv);

    private static void EndSomehow(GamePlay play, Random wild)
    {
        switch (wild.Next(16))
        {
            case 0:
                SGame.Inst.ToWin().Forget();
                break;
            case 1:
                SGame.Inst.TryBegin();
                play.Driver.Pass(SGame.Inst.TimeLeft + 2);
                break;
        }
    }

    private static IEnumerable<UiButton> Reachable(UiComponent below)
    {
        foreach (var child in below.Children)
        {
            if (!child.IsShown) continue;
            if (child is UiButton { Enabled: true } button && IsHit(button)) yield return button;
            if (child is not UiComponent component) continue;
            foreach (var deeper in Reachable(component)) yield return deeper;
        }
    }

    private static bool IsHit(UiButton button)
    {
        for (var above = UiRoot.Current.NodeAt(button.ScreenCenter); above != null; above = above.Parent)
            if (above == button) return true;
        return false;
    }
}
