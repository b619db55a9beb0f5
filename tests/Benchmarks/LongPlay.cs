/*
 * Runs the game's own window on a fresh data folder with an embedded server, while a scripted hand
 * takes the place of the player. Run blocks until the window closes; Play goes on beside it in the
 * game's loop. Twice a second at most, Play looks at where the game stands and then wins the
 * level, turns the pages of the hall or presses whatever leads on.
 */
using System.Numerics;
using Quill.Common;
using Quill.Main;
using tern.Game;
using Tern.Engine;
using Tern.Engine.Ui;
using Tern.GameServer;

namespace Tern.Benchmarks;

/// <summary>The real window, played by a hand: level after level, and a look at the pages of the hall between them.</summary>
internal static class LongPlay
{
    public const string Argument = "--play";

    /// <summary>What leads on, from whatever lies in the way; the first that can be pressed.</summary>
    private static readonly string[] ways =
        ["btnCollect", "buttonGreat", "buttonHome", "btnContinue", "button_info", "btnGuide", "button_play", "btn_start", "btnHard", "btnHardTheme", "buttonOk", "buttonClose", "btnClose"];

    /// <summary>
    /// Shared by Start, which makes it the source of gestures, and Press, which moves it.
    /// </summary>
    private static readonly ScriptedInput hand = new();

    public static void Run(TrialRun trial)
    {
        var data = Directory.CreateTempSubdirectory("tern-play-");
        using (var host = new SHost(new SHostSettings { Folders = new SFolders(PackedContent.Folder, data.FullName), Log = SHostLog.None }))
        {
            host.MakeDefault();
            EngineProviderInitializer.SetDefaultObservableSystem();
            // Set only when the window calls Start, so it is still null if the window ends before
            // that.
            EmbeddedServer? server = null;
            using var window = new EngineGame(host, Start) { Trial = trial };
            window.Run();
            server?.Dispose();

            void Start()
            {
                SLauncherCtl.AcceptPrivacyPolicy = true;
                server = EmbeddedServer.Open(host);
                SLauncherCtl.Open();
                Gestures.Current.Source = hand;
                Play().Forget();
            }
        }
        // Comes after the block above, so that the host, which works in this folder, has been
        // disposed.
        data.Delete(true);
    }

    private static async Task Play()
    {
        var hasLooked = false;
        // The loop has no way out of its own; it is the end of the window that stops the play.
        while (true)
        {
            await STask.Delay(500);
            if (SLauncherCtl.Inst == null) continue;
            if (SMainCtl.IsPlayable)
            {
                await STask.Delay(5000);
                SGame.Inst.ToWin().Forget();
                await STask.Delay(3000);
                hasLooked = false;
                continue;
            }
            // Cleared after each win, so the pages are turned once for each return to the hall and
            // not on every round.
            if (!hasLooked && Find("buttonPlay") != null)
            {
                hasLooked = true;
                foreach (var page in (int[])[0, 3, 4, 2])
                {
                    SViewCtl.Inst.HallView.ScrollToPage(page, true);
                    await STask.Delay(1000);
                }
            }
            // The query is lazy and stops at the first part with a press point, buttonPlay before
            // the others. If there is none, the next round tries again.
            if (ways.Prepend("buttonPlay").Select(Find).FirstOrDefault(static at => at != null) is { } way) await Press(way);
        }
    }

    private static Vector2? Find(string part) => UiRoot.Current.PressPoint(part);

    private static async Task Press(Vector2 at)
    {
        hand.Down(at);
        await STask.Delay(50);
        hand.Up(at);
    }
}
