using Quill.Common;
using Quill.UI;
using tern.Game;
using Tern.Driver;
using Tern.Engine.Ui;
using Tern.GameServer;

namespace Tern.Gallery;

/// <summary>The real game, as a player finds it who comes back to it.</summary>
internal static class Live
{
    /// <summary>Opens the hall at a level, and lets what happens there come to rest.</summary>
    /// <param name="driver">Drives the game.</param>
    /// <param name="lv">The level to play next.</param>
    /// <param name="prepare">Changes the player before the hall opens.</param>
    /// <param name="online">With the server that comes with the game.</param>
    public static void OpenHall(GameDriver driver, int lv, Action? prepare = null, bool online = true)
    {
        Start(driver, online);
        // Every player begins with the first level; this one has come further since.
        SPlayer.Inst.SetLv(lv);
        SPlayer.Inst.SetEvaluate(5);
        prepare?.Invoke();
        SHallFeatures.Replace([.. SHallFeatures.All, .. HallStandIns.All.Where(static row => SHallFeatures.FindButton(row.Button) == null)]);
        SClientCfg.Inst.InitCig();
        // Nothing is new to them.
        foreach (var row in SHallFeatures.All) SClientCfg.Inst.SaveData(row.Guide);
        SViewCtl.Inst.GuideView.CloseFristHand();
        SViewCtl.Inst.CloseGame();
        driver.WaitFor(static () => UiRoot.Current.PressPoint("buttonPlay") != null, "the hall");
        driver.Pass(3);
    }

    /// <summary>Begins a level from the hall.</summary>
    public static void OpenLevel(GameDriver driver, int lv)
    {
        OpenHall(driver, lv, static () => SPlayer.Inst.AddCoin(1240));
        OpenNextLevel(driver);
    }

    public static void OpenNextLevel(GameDriver driver)
    {
        SLevelEntry.Open(SPlayer.Inst.GetNextLevel()).Forget();
        driver.WaitFor(static () => SGame.Exist() && SGame.Inst.IsGameing || UiRoot.Current.PressPoint("buttonOk") != null, "the level");
        // Some levels bring something new, and tell about it first.
        if (UiRoot.Current.PressPoint("buttonOk") != null) driver.Tap("buttonOk");
        driver.WaitFor(static () => SGame.Exist() && SGame.Inst.IsGameing, "the level");
        driver.Pass(1);
    }

    /// <summary>What a new player sees first.</summary>
    public static void OpenFirstLevel(GameDriver driver)
    {
        Start(driver, online: true);
        driver.Pass(2);
    }

    /// <summary>Opens a window; some wait for their pictures, which takes the disk's time and not the game's.</summary>
    public static void Show(GameDriver driver, Func<Task> open)
    {
        var before = SWindowManager.TotalVisibleCount;
        open().Forget();
        driver.WaitFor(() => SWindowManager.TotalVisibleCount > before, "the window");
    }

    private static void Start(GameDriver driver, bool online)
    {
        if (online) EmbeddedServer.Open(driver.Host, inline: true);
        SLauncherCtl.AcceptPrivacyPolicy = true;
        SLauncherCtl.Open();
        driver.WaitFor(static () => SLauncherCtl.Inst != null && SMainCtl.IsPlayable, "the first level");
    }
}
