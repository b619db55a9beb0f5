using System.Numerics;
using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;
using Tern.Pbs;

namespace Tern.Gallery;

/// <summary>Something that moves, frame by frame.</summary>
/// <param name="Name">Of its contact sheets.</param>
/// <param name="Open">Leads to where it begins.</param>
/// <param name="Begin">Sets it off.</param>
/// <param name="Count">Of frames.</param>
/// <param name="Step">Seconds between them.</param>
internal sealed record Moment(string Name, Action<GameDriver> Open, Action<GameDriver> Begin, int Count, double Step)
{
    /// <summary>The first frame shows what was there before.</summary>
    public IReadOnlyList<byte[]> Film(GameDriver driver)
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

/// <summary>What a player sees between two screens. Whoever changes such a way adds a row, or looks at one.</summary>
internal static class Moments
{
    public static IEnumerable<Moment> All =>
    [
        new("FirstWin", Live.OpenFirstLevel, Win, 24, 0.25),
        new("Win", static driver => Live.OpenLevel(driver, 30), Win, 24, 0.25),
        new("WinHome", OpenWinCards, static driver => driver.Tap("btnCollect"), 24, 0.2),
        new("NextLevel", OpenWin, GoOn, 24, 0.2),
        new("TimeUp", static driver => Live.OpenLevel(driver, 30), static _ => SLevelEnd.ShowFailure(EGameFailType.Timeover), 12, 0.08),
        new("DragAside", static driver => Live.OpenLevel(driver, 12), DragAside, 4, 0.1),
        new("ScreenComes", static driver => Live.OpenHall(driver, 30), static _ => SViewCtl.Inst.uiSignIn.Show(), 8, 0.04),
        new("DialogComes", static driver => Live.OpenHall(driver, 30), static _ => SLanguageWindow.Open().Forget(), 8, 0.04),
        new("LevelOpens", static driver => Live.OpenHall(driver, 30), static _ => SLevelEntry.Open(SPlayer.Inst.GetNextLevel()).Forget(), 20, 0.2),
        Bought("Bundle", "p4", 2),
        Bought("Coins", "c4", 0),
        new("BoughtOffer", OpenOffer, Pay, 28, 0.12),
        new("BoughtOver", OpenShopOver, static _ => Show("c4"), 20, 0.12),
        new("HallTurns", static driver => Live.OpenHall(driver, 30), static _ => SViewCtl.Inst.HallView.ScrollToPage(4, true), 8, 0.05),
        .. Screens.All.Select(static screen => new Moment(screen.Name + "Leaves", screen.Open, static driver => driver.Hand.Press(InputKey.Escape), 8, 0.04)),
    ];

    private static void Win(GameDriver driver) => SGame.Inst.ToWin().Forget();

    private static void OpenWin(GameDriver driver)
    {
        Live.OpenLevel(driver, 30);
        Win(driver);
        driver.WaitFor(static () => UiRoot.Current.PressPoint("buttonHome") != null, "the way home");
    }

    /// <summary>Straight on, without the offers between two levels.</summary>
    private static void GoOn(GameDriver driver)
    {
        SPlayer.Inst.ClaimRewards([new SRewardBuff(EBuffId.ExemptAd, 600)]);
        driver.Tap("buttonClose");
    }

    /// <summary>The cards that a win has brought lie open; then the way leads home.</summary>
    private static void OpenWinCards(GameDriver driver)
    {
        OpenWin(driver);
        driver.Tap("buttonHome");
        driver.WaitFor(static () => UiRoot.Current.PressPoint("btnCollect") != null, "the cards");
        driver.Pass(1);
    }

    /// <summary>A good is carried off the screen, to where only a wide window shows it.</summary>
    private static void DragAside(GameDriver driver)
    {
        var from = (from y in Enumerable.Range(12, 30) from x in Enumerable.Range(2, 20) select new Vector2(50 * x, 50 * y))
            .First(static point => SBoardView.Current.PickCard(point) != null);
        driver.Hand.Down(from);
        driver.Frame();
        driver.Hand.Move(new(-300, from.Y));
    }

    private static void OpenOffer(GameDriver driver)
    {
        SLocalServices.Use();
        Live.OpenHall(driver, 30);
        driver.Tap("buttonNewGift");
    }

    private static void OpenShopOver(GameDriver driver)
    {
        Live.OpenHall(driver, 30, static () => SPlayer.Inst.AddCoin(51240));
        SViewCtl.Inst.uiShopShow.Show();
    }

    private static void Pay(GameDriver driver)
    {
        driver.Tap("buttonBuy");
        driver.Tap("buttonPay");
        driver.WaitFor(static () => SPurchaseMgr.Inst.GetPurchase("n1")!.Times > 0, "the goods");
    }

    /// <summary>What an offer brings, when it has been paid on that page of the hall.</summary>
    private static Moment Bought(string name, string offer, int page) => new("Bought" + name, driver =>
    {
        Live.OpenHall(driver, 30, static () => SPlayer.Inst.AddCoin(51240));
        SViewCtl.Inst.HallView.ScrollToPage(page, false);
    }, _ => Show(offer), 24, 0.12);

    private static void Show(string offer) => SPurchaseClaimView.Open(SPurchaseMgr.Inst.GetPurchase(offer)!.RewardPackage).Forget();
}
