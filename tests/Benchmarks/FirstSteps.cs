/*
 * Plays two starts of the game, one to a loss and one through a win, the hall and the album's
 * help, and records for each change its longest frame and the frames with missing pictures. Each
 * play has its own host and data folder and releases the atlases before the game opens. Its steps
 * must keep their order, since each begins on the screen that the former reached.
 */
using Microsoft.Xna.Framework.Graphics;
using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;

namespace Tern.Benchmarks;

/// <summary>A newcomer's first screens. No picture is there yet, and each way is taken as soon as it is open.</summary>
internal static class FirstSteps
{
    public static IReadOnlyDictionary<string, WatchedChange> Measure(string data)
    {
        var all = new Dictionary<string, WatchedChange>();
        Play("loss", static (driver, watch) =>
        {
            watch.Change("first \"Time's up!\"", static () => SLevelEnd.ShowFailure(EGameFailType.Timeover), static () => SViewCtl.Inst.uiQuitDeclare.Active);
        });
        Play("win", static (driver, watch) =>
        {
            watch.Change("first win", static () => SGame.Inst.ToWin().Forget(), static () => SViewCtl.Inst.uiGameWinNew.Active && FrameWatch.Find("buttonClose") != null);
            watch.Change("first hall", static () => SViewCtl.Inst.CloseGame(), static () => SViewCtl.Inst.uiHall.Active);
            watch.Change("first help of the album", static () => SThemeCollectHelpWindow.Open().Forget(), static () => UiRoot.Current.PointOf("goHelp1") != null);
        });
        return all;

        void Play(string name, Action<GameDriver, FrameWatch> play)
        {
            // A data folder for each name keeps the progress of one play out of the next.
            using var host = new SHost(new SHostSettings { Folders = new SFolders(PackedContent.Folder, Path.Combine(data, name)), Log = SHostLog.None });
            GameDriver.Play(host, driver =>
            {
                using var target = new RenderTarget2D(driver.Display.Device, ScreenChanges.Height / 2, ScreenChanges.Height);
                var watch = new FrameWatch(driver, target);
                // Has to come before the first start, or atlases loaded earlier would hide the
                // loading that is to be measured.
                Forget();
                SLauncherCtl.AcceptPrivacyPolicy = true;
                watch.Change("first start", SLauncherCtl.Open, static () => SLauncherCtl.Inst != null && SMainCtl.IsPlayable);
                play(driver, watch);
                // Both plays record "first start", so the result keeps the one of the later play,
                // "win".
                foreach (var (way, cost) in watch.All) all[way] = cost;
                SSingletonManager.DisposeAll();
            }, ScreenChanges.Height);
        }
    }

    /// <summary>Whatever others have loaded on this device.</summary>
    private static void Forget()
    {
        var folder = Assets.Current.PathOf("atlas");
        // The name to release is the path below the folder, without its ending and with forward
        // slashes: ui\main.atlas becomes ui/main.
        foreach (var path in Directory.EnumerateFiles(folder, "*.atlas", SearchOption.AllDirectories))
            Assets.Current.Release(Path.ChangeExtension(Path.GetRelativePath(folder, path), null).Replace('\\', '/'));
    }
}
