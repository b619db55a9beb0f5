using Quill.Common;
using Tern.Driver;
using Tern.Engine.Ui;
using Tern.GameServer;
using tern.Game;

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
        if (online) EmbeddedServer.Open(driver.Host, inline: true);
        SLauncherCtl.AcceptPrivacyPolicy = true;
        SLauncherCtl.Open();
        // Every player begins with the first level; this one has come further since.
        driver.WaitFor(static () => SLauncherCtl.Inst != null && SMainCtl.IsPlayable, "the first level");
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
}
