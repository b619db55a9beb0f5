using System.Numerics;
using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;
using Tern.Pbs;

namespace Tern.Gallery;

/// <summary>A way from one screen to the next.</summary>
/// <param name="Name">Of its report.</param>
/// <param name="Open">Leads to where it begins.</param>
/// <param name="Steps">
/// Parts that are pressed one after the other, each as soon as it can be: "esc" is a key, "win" and "loss" end the level, "play" begins the next one.
/// </param>
internal sealed record Way(string Name, Action<GameDriver> Open, params string[] Steps);

/// <summary>
/// Goes the ways between two screens, sixty frames a second, and finds those on which for a moment neither the one nor the
/// other stands. Who builds a new way adds a row.
/// </summary>
internal static class Ways
{
    private const int Wide = 216, High = 432;
    private const int PerRow = 10, PerSheet = 40;

    /// <summary>What more may show on the way of what lies below than before and after it. A banner comes later, and covers less.</summary>
    private const float Most = 0.2f;

    /// <summary>Nobody presses earlier than they have seen what stands there.</summary>
    private const int Look = 45;

    private const double Patience = 20, Rest = 1.5;

    public static IEnumerable<Way> All =>
    [
        // Between levels.
        new("win>offer>next>level", static driver => Level(driver, 31), "win", "buttonClose", "buttonClose", "play"),
        new("win>cards>next>level", static driver => Level(driver, 30, ads: false), "win", "buttonClose", "btnCollect", "btn_close"),
        new("win>home", static driver => Level(driver, 31, ads: false), "win", "buttonHome"),
        new("first win>second level", Live.OpenFirstLevel, "win", "buttonClose"),
        new("hall>level", static driver => Hall(driver), "buttonPlay", "play"),
        new("pause>quit>retry", static driver => Level(driver, 30), "buttonPause", "buttonQuit", "buttonQuit", "buttonQuit", "buttonBegin"),
        new("pause>quit>home", static driver => Level(driver, 30), "buttonPause", "buttonQuit", "buttonQuit", "buttonQuit", "buttonClose"),
        new("time up>given up", static driver => Level(driver, 30), "loss", "buttonClose", "buttonClose", "buttonClose"),
        new("time up>revive", static driver => Level(driver, 30), "loss", "buttonBuyTime"),
        new("time up>ad", static driver => Level(driver, 30), "loss", "buttonTimeAd", "buttonClose"),
        // The calendar.
        new("calendar>level>cards>calendar", static driver => Screen(driver, "Calendar"), "btnSubmit", "win", "btnClose", "btnCollect"),
        new("calendar>lost>calendar", static driver => Screen(driver, "Calendar"), "btnSubmit", "loss", "buttonClose", "btnClose"),
        // The shop.
        new("offer>bought", static driver => Hall(driver), "buttonNewGift", "buttonBuy", "buttonPay"),
        new("no ads>bought", static driver => Hall(driver), "buttonVipLong", "buttonBuy", "buttonPay"),
        new("pass days>bought", static driver => Hall(driver), "buttonVipEvent", "buttonBuy", "buttonPay"),
        new("shop page>bought", static driver => Shop(driver, "Shop"), "buttonBuy", "buttonPay"),
        new("shop over>bought", static driver => Shop(driver, "ShopOver"), "buttonBuy", "buttonPay"),
        new("shop>cancelled", static driver => Shop(driver, "Shop"), "buttonBuy", "buttonCancel"),
        new("lives>shop", static driver => Screen(driver, "LifeSupplement"), "buttonBuy"),
        new("premium>pass", static driver => Screen(driver, "PassPremium"), "buttonClose"),
        // Album and rooms.
        new("album>set>album", static driver => Screen(driver, "Album"), "GoThemeCollectMainItem", "btnClose"),
        new("album shop>album", static driver => Screen(driver, "AlbumShop"), "btnClose"),
        new("album intro>hall>album", static driver => Screen(driver, "AlbumGuide"), "buttonGreat", "buttonThemeCollect"),
        new("house intro>hall>house", static driver => Screen(driver, "HouseIntro"), "buttonGreat", "buttonHomeDecoration"),
        new("hall>house>room", static driver => Hall(driver), "buttonHomeDecoration", "GoHomeDecorationRoomItem"),
        // The account.
        new("settings>language>settings", static driver => Screen(driver, "Settings"), "buttonLanguage", "buttonClose"),
        new("settings>delete>settings", static driver => Screen(driver, "Settings"), "buttonDelete", "buttonCancel"),
        new("settings>delete>confirm>settings", static driver => Screen(driver, "Settings"), "buttonDelete", "buttonDelete", "buttonCancel"),
        new("settings>help desk", static driver => Screen(driver, "Settings"), "buttonSupport", "buttonClose"),
        // Events.
        new("race>join", static driver => Screen(driver, "RaceJoin"), "buttonStart"),
        new("race>help", static driver => Screen(driver, "Race"), "buttonInfo", "buttonClose"),
        new("star cup>prize", static driver => Screen(driver, "StarCupEnded"), "buttonGain"),
        new("streak cup>prize", static driver => Screen(driver, "StreakCupEnded"), "buttonGain"),
        new("sign in>chest", static driver => Hall(driver), "buttonSignIn", "SignInDay1View", "buttonGain", "buttonGain"),
        new("star chest", static driver => Screen(driver, "StarChestReward"), "buttonGain"),
        new("union>info>settings", static driver => Screen(driver, "UnionTeamInfo"), "buttonSetting", "buttonClose"),
        new("union>settings>badge", static driver => Screen(driver, "UnionChangeBadgeLv"), "buttonBrowse", "buttonClose"),
    ];

    /// <summary>True when something stood all the way.</summary>
    public static bool Check(GameDriver driver, Way way, Options options)
    {
        driver.Resize(Wide, High);
        way.Open(driver);
        driver.Pass(1);
        var bareness = new Bareness(driver, "uiHallTop");
        var film = new List<(byte[] Picture, float Bare)>();
        var presses = new List<int>();
        Take();
        foreach (var step in way.Steps)
        {
            var end = driver.Host.Loop.Time + Patience;
            for (var seen = 0; seen < Look; Take())
            {
                seen = CanDo(driver, step) ? seen + 1 : 0;
                if (driver.Host.Loop.Time < end) continue;
                Save();
                throw new TimeoutException($"Nothing to press: {step}.");
            }
            presses.Add(film.Count);
            Do(driver, step);
        }
        for (var rest = driver.Host.Loop.Time + Rest; driver.Host.Loop.Time < rest;) Take();
        var flaws = FindFlaws(film.ConvertAll(static frame => frame.Bare), presses);
        Console.WriteLine($"{way.Name}: {(flaws.Count == 0 ? "stands" : $"bare in {flaws.Count} frames from {flaws[0]} on, {flaws.Max(at => film[at].Bare):0.00}")}   presses at {string.Join(' ', presses)}");
        Save();
        return flaws.Count == 0;

        void Take()
        {
            driver.Frame();
            film.Add((driver.Glimpse(), bareness.Measure()));
        }

        void Save()
        {
            if (options.Names.Count == 0) return;
            var name = way.Name.Replace('>', '-').Replace(' ', '_');
            foreach (var (number, sheet) in film.Where(static (_, at) => at % 3 == 0).Select(static frame => frame.Picture).Chunk(PerSheet).Index())
                ContactSheets.Save(Path.Combine(options.Folder, $"{name}_{number + 1}.png"), sheet, PerRow, Wide, High);
        }
    }

    /// <summary>Frames in which more of what lies below can be seen than before and after them, between two presses.</summary>
    private static List<int> FindFlaws(List<float> bare, List<int> presses)
    {
        var flaws = new List<int>();
        for (var step = 0; step <= presses.Count; step++)
        {
            var (from, to) = (step == 0 ? 0 : presses[step - 1], step < presses.Count ? presses[step] : bare.Count);
            for (var i = from; i < to; i++)
                if (bare[i] > Math.Max(bare.GetRange(from, i - from + 1).Min(), bare.GetRange(i, to - i).Min()) + Most) flaws.Add(i);
        }
        return flaws;
    }

    private static bool CanDo(GameDriver driver, string step) => step switch
    {
        "esc" => true,
        "win" or "loss" => SGame.Exist() && SGame.Inst.IsGameing,
        "play" => SGameStartWindow.Inst.Visibility,
        _ => driver.Parts.Find(step) is { } point && !IsBusy(point),
    };

    /// <summary>What was pressed there is still being done.</summary>
    private static bool IsBusy(Vector2 point)
    {
        var node = UiRoot.Current.NodeAt(point);
        while (node is not (null or UiButton)) node = node.Parent;
        return node is UiButton { IsBusy: true };
    }

    private static void Do(GameDriver driver, string step)
    {
        if (step == "esc") driver.Hand.Press(InputKey.Escape);
        else if (step == "win") SGame.Inst.ToWin().Forget();
        else if (step == "loss") SLevelEnd.ShowFailure(EGameFailType.Timeover);
        else if (step == "play") driver.Hand.Tap(((UiComponent)SGameStartWindow.Inst.Frame.Find("MainView")!).Children.OfType<UiButton>().First(static button => button is { IsOnScreen: true, Name: "btn_start" or "btnHard" or "btnHardTheme" }).ScreenCenter);
        else driver.Hand.Tap(driver.Parts.Find(step)!.Value);
    }

    private static void Hall(GameDriver driver)
    {
        SLocalServices.Use();
        Live.OpenHall(driver, 30, static () => SPlayer.Inst.AddCoin(51240));
    }

    private static void Level(GameDriver driver, int lv, bool ads = true)
    {
        SLocalServices.Use();
        Live.OpenLevel(driver, lv);
        if (!ads) SPlayer.Inst.ClaimRewards([new SRewardBuff(EBuffId.ExemptAd, 600)]);
    }

    /// <summary>The last offer of the page.</summary>
    private static void Shop(GameDriver driver, string name)
    {
        Screen(driver, name);
        driver.Pass(0.5);
        ((UiComponent)UiRoot.Current.Find(name == "Shop" ? "uiShop" : "uiShopShow")!).Part<UiScroll>("scroll").ScrollTo(10000, 0);
    }

    private static void Screen(GameDriver driver, string name)
    {
        SLocalServices.Use();
        Screens.All.First(screen => screen.Name == name).Open(driver);
    }
}
