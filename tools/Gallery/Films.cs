using System.Numerics;
using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine;

namespace Tern.Gallery;

/// <summary>Something that moves, frame by frame.</summary>
/// <param name="Name">Of its contact sheets.</param>
/// <param name="Open">Leads to where it begins.</param>
/// <param name="Begin">Sets it off.</param>
/// <param name="Count">Of frames.</param>
/// <param name="Step">Seconds between them.</param>
internal sealed record Film(string Name, Action<GameDriver> Open, Action<GameDriver> Begin, int Count, double Step)
{
    /// <summary>The first frame shows what was there before.</summary>
    public IReadOnlyList<byte[]> Take(GameDriver driver)
    {
        Open(driver);
        driver.Pass(1);
        var shots = new List<byte[]> { driver.Shoot() };
        Begin(driver);
        while (shots.Count < Count)
        {
            driver.Pass(Step);
            shots.Add(driver.Shoot());
        }
        return shots;
    }
}

/// <summary>What moves by itself or under a hand. Ways from one screen to the next stand in <see cref="Ways"/>.</summary>
internal static class Films
{
    public static IEnumerable<Film> All =>
    [
        new("FirstWin", Live.OpenFirstLevel, Win, 24, 0.25),
        new("Win", static driver => Live.OpenLevel(driver, 30), Win, 24, 0.25),
        new("TimeUp", static driver => Live.OpenLevel(driver, 30), static _ => SLevelEnd.ShowFailure(EGameFailType.Timeover), 12, 0.08),
        new("CoinsOfTheDay", static driver => OpenServed(driver, "ShopOver"), static driver => driver.Tap("buttonFree"), 40, 0.1),
        new("CoinsBeforeAd", static driver => OpenServed(driver, "LevelWin"), PassOffer, 40, 0.1),
        new("DragAside", static driver => Live.OpenLevel(driver, 12), DragAside, 4, 0.1),
        new("ScreenComes", static driver => Live.OpenHall(driver, 30), static _ => SViewCtl.Inst.uiSignIn.Show(), 8, 0.04),
        new("DialogComes", static driver => Live.OpenHall(driver, 30), static _ => SLanguageWindow.Open().Forget(), 8, 0.04),
        new("HallTurns", static driver => Live.OpenHall(driver, 30), static _ => SViewCtl.Inst.HallView.ScrollToPage(4, true), 8, 0.05),
        .. Screens.All.Select(static screen => new Film(screen.Name + "Leaves", screen.Open, static driver => driver.Hand.Press(InputKey.Escape), 8, 0.04)),
    ];

    private static void OpenServed(GameDriver driver, string screen)
    {
        SLocalServices.Use();
        Screens.All.First(row => row.Name == screen).Open(driver);
    }

    /// <summary>On from a win: past the offer to have no more ads, to an ad.</summary>
    private static void PassOffer(GameDriver driver)
    {
        driver.Tap("buttonClose");
        driver.Pass(0.5);
        driver.Tap("buttonClose");
    }

    private static void Win(GameDriver driver) => SGame.Inst.ToWin().Forget();

    /// <summary>A good is carried off the screen, to where only a wide window shows it.</summary>
    private static void DragAside(GameDriver driver)
    {
        var from = (from y in Enumerable.Range(12, 30) from x in Enumerable.Range(2, 20) select new Vector2(50 * x, 50 * y))
            .First(static point => SBoardView.Current.PickCard(point) != null);
        driver.Hand.Down(from);
        driver.Frame();
        driver.Hand.Move(new(-300, from.Y));
    }
}
