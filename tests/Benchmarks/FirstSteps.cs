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
    public static IReadOnlyDictionary<string, Way> Measure(string data)
    {
        var all = new Dictionary<string, Way>();
        Play("loss", static (driver, ways) =>
        {
            ways.Change("first \"Time's up!\"", static () => SLevelEnd.ShowFailure(EGameFailType.Timeover), static () => SViewCtl.Inst.uiQuitDeclare.Active);
        });
        Play("win", static (driver, ways) =>
        {
            ways.Change("first win", static () => SGame.Inst.ToWin().Forget(), static () => SViewCtl.Inst.uiGameWinNew.Active && Ways.Find("buttonClose") != null);
            ways.Change("first hall", static () => SViewCtl.Inst.CloseGame(), static () => SViewCtl.Inst.uiHall.Active);
            ways.Change("first help of the album", static () => SThemeCollectHelpWindow.Open().Forget(), static () => UiRoot.Current.PointOf("goHelp1") != null);
        });
        return all;

        void Play(string name, Action<GameDriver, Ways> play)
        {
            using var host = new SHost(new SHostSettings { Folders = new SFolders(PackedContent.Folder, Path.Combine(data, name)), Log = SHostLog.None });
            GameDriver.Play(host, driver =>
            {
                using var target = new RenderTarget2D(driver.Display.Device, ScreenChanges.Height / 2, ScreenChanges.Height);
                var ways = new Ways(driver, target);
                Forget();
                SLauncherCtl.AcceptPrivacyPolicy = true;
                ways.Change("first start", SLauncherCtl.Open, static () => SLauncherCtl.Inst != null && SMainCtl.IsPlayable);
                play(driver, ways);
                foreach (var (way, cost) in ways.All) all[way] = cost;
                SSingletonManager.DisposeAll();
            }, ScreenChanges.Height);
        }
    }

    /// <summary>Whatever others have loaded on this device.</summary>
    private static void Forget()
    {
        var folder = Assets.Current.PathOf("atlas");
        foreach (var path in Directory.EnumerateFiles(folder, "*.atlas", SearchOption.AllDirectories))
            Assets.Current.Release(Path.ChangeExtension(Path.GetRelativePath(folder, path), null).Replace('\\', '/'));
    }
}
