using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine.Ui;
using Tern.Pbs;

namespace Tern.Benchmarks;

/// <summary>
/// How long somebody who knows what they want has to wait between two levels: from the last drop of one to the first drag of
/// the next, with every button pressed as soon as it can be.
/// </summary>
internal sealed class LevelPace
{
    private const double LongestWay = 15;
    private readonly GameDriver driver;

    private LevelPace(GameDriver driver) => this.driver = driver;

    /// <summary>Seconds, without and with the seconds that wins in a row bring.</summary>
    public static (double Plain, double Streak) Measure(string data)
    {
        var pace = (0.0, 0.0);
        RestingHall.Open(data, driver =>
        {
            foreach (var guide in Enum.GetValues<EGuideType>()) SClientCfg.Inst.SaveData(guide);
            SPlayer.Inst.ActivateBuff(EBuffId.ExemptAd, 3600);
            var play = new LevelPace(driver);
            pace = (play.Next(12), play.Next(31));
        });
        return pace;
    }

    private static double Now => SHost.Current.Loop.Time;

    private double Next(int lv)
    {
        SViewCtl.Inst.CloseGame();
        SPlayer.Inst.SetLv(lv);
        SLevelEntry.Open(SPlayer.Inst.GetNextLevel()).Forget();
        PressUntil(static () => SMainCtl.IsPlayable, "buttonOk");
        var last = Win();
        PressUntil(static () => SMainCtl.IsPlayable, "buttonClose", "btnCollect", "btn_start", "btnHard", "btnHardTheme", "button_play");
        return Now - last;
    }

    /// <summary>Lays three alike together, and wins with them; the time of that drop.</summary>
    private double Win()
    {
        var game = SGame.Inst;
        var shelf = game.FrontBox3s.First(static box => box is { Dragable: true, FrontCardCount: 2 });
        var card = game.FrontBox3s.First(box => box != shelf && box is { Dragable: true, FrontCardCount: > 0 }).FrontSlots.First(static slot => slot.Card != null).Card!;
        foreach (var slot in shelf.FrontSlots) slot.Card?.SetCardStyle(card.styleId);
        game.MoveCard(card, shelf, shelf.OptimumSlotId);
        var drop = Now;
        while (game.MatchedCardCount == 0) Frame();
        game.ToWin().Forget();
        return drop;
    }

    private void PressUntil(Func<bool> done, params string[] parts)
    {
        var end = Now + LongestWay;
        while (!done())
        {
            if (Now > end) throw new TimeoutException($"Nothing leads on: {string.Join(", ", parts)}");
            foreach (var part in parts)
                if (UiRoot.Current.PressPoint(part) is { } point)
                {
                    driver.Hand.Down(point);
                    Frame();
                    driver.Hand.Up(point);
                    break;
                }
            Frame();
            // The disk gets as much time as it has while somebody plays.
            Thread.Sleep(TimeSpan.FromSeconds(GameDriver.FrameTime));
        }
    }

    private void Frame() => driver.Host.Loop.Frame(GameDriver.FrameTime);
}
