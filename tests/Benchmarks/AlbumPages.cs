using System.Diagnostics;
using Microsoft.Xna.Framework.Graphics;
using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;

namespace Tern.Benchmarks;

/// <summary>The card album: how long it takes to open, and what it costs to turn its pages.</summary>
internal static class AlbumPages
{
    private const int Turns = 9;

    /// <summary>What the album costs.</summary>
    /// <param name="Opening">Milliseconds from the press to the album on the screen, the first time.</param>
    /// <param name="Turn">Milliseconds of the longest frame while a page is turned; the median.</param>
    public sealed record Cost(double Opening, double Turn);

    public static Cost Measure(string data)
    {
        Cost? cost = null;
        RestingHall.Open(data, driver =>
        {
            foreach (var card in SThemeCollectSystem.Inst.Cards.Values) SThemeCollectSystem.Inst.AddCard(new SRewardThemeCard(card.Uid, 2));
            SClientCfg.Inst.SaveData(EGuideType.ThemeShow);
            using var target = new RenderTarget2D(driver.Display.Device, 540, 1080);
            cost = new Cost(Open(driver, target), Turn(driver, target));
        });
        return cost!;
    }

    private static double Open(GameDriver driver, RenderTarget2D target)
    {
        var started = Stopwatch.GetTimestamp();
        SThemeCollectMainWindow.Open().Forget();
        while (UiRoot.Current.PressPoint("btnHelp") == null) RestingHall.Frame(driver, target);
        return Stopwatch.GetElapsedTime(started).TotalMilliseconds;
    }

    private static double Turn(GameDriver driver, RenderTarget2D target)
    {
        SThemeCollectInfoWindow.Open(SThemeCollectSystem.Inst.Themes[0].Childs[0]).Forget();
        driver.WaitFor(static () => UiRoot.Current.PressPoint("btnRight") != null && !Assets.Current.IsLoading, "the pages with their pictures");
        var longest = new double[Turns];
        for (var turn = 0; turn < Turns; turn++)
        {
            SUICtl.Inst.ThemeCollectInfoViewModel.ClickRight.Run().Forget();
            for (var i = 0; i < 30; i++) longest[turn] = Math.Max(longest[turn], RestingHall.Frame(driver, target).Milliseconds);
        }
        return longest.Order().ElementAt(Turns / 2);
    }
}
