using Harbor.Pbs;
using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine.Ui;
using Tern.GameServer;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>The whole game from its opening, without a window, played by a hand.</summary>
internal sealed class GamePlay : IPartFinder
{
    private static readonly string? Pictures = Environment.GetEnvironmentVariable("TERN_PICTURES");

    private GamePlay(TestHost test, GameDriver driver) => (Test, Driver) = (test, driver);

    public TestHost Test { get; }

    public GameDriver Driver { get; }

    /// <summary>The server that comes with the game, for a line that breaks and returns.</summary>
    public HttpMessageHandler? Server { get; private init; }

    /// <param name="play">Plays; the start screen is about to come up.</param>
    /// <param name="lv">The player's level; 0 for somebody who has never been here.</param>
    /// <param name="packaged">The packaged files, if not all of them.</param>
    /// <param name="data">The player's folder, if not an empty one.</param>
    /// <param name="online">With the server that comes with the game.</param>
    /// <param name="player">What else a known player has.</param>
    /// <param name="atStart">On the start screen, where a known player cannot be read yet.</param>
    public static void Run(Action<GamePlay> play, int lv = 0, string? packaged = null, string? data = null, bool online = false, Action<PbPlayer>? player = null,
        bool atStart = false)
    {
        using var test = new TestHost(packaged: packaged ?? PackedContent.Folder, data: data);
        using var server = online ? EmbeddedServer.Open(test.Host, inline: true) : null;
        GameDriver.Play(test.Host, driver =>
        {
            var game = new GamePlay(test, driver) { Server = server };
            driver.Parts = game;
            if (lv > 0) game.Know(lv, online, player);
            SLauncherCtl.Open();
            try
            {
                if (lv > 0 && !atStart) driver.WaitFor(static () => SGameConfig.Inst.Version.V.Length > 0, "the configuration");
                play(game);
            }
            catch
            {
                game.Save("failure");
                if (Pictures != null) File.WriteAllLines(Path.Combine(Pictures, "failure.txt"), test.Log.Errors);
                throw;
            }
            finally
            {
                // The blurred screen behind a window ends on the thread that drew it.
                SSingletonManager.DisposeAll();
            }
        });
    }

    /// <summary>Where a finger reaches the part, once the player has read what it costs.</summary>
    public System.Numerics.Vector2? Find(string name) => UiRoot.Current.PressPoint(name);

    /// <summary>Where the part stands, for a hand that has not looked.</summary>
    public System.Numerics.Vector2 PlaceOf(string part) => UiRoot.Current.PointOf(part)!.Value;

    public bool Shows(string part) => UiRoot.Current.PointOf(part) != null;

    public void WaitFor(string part) => Driver.WaitFor(() => Shows(part), $"the part \"{part}\"");

    private static bool IsPlayable => SLauncherCtl.Inst != null && SMainCtl.IsPlayable;

    public void WaitForLevel() =>
        Driver.WaitFor(static () => IsPlayable, "a playable board");

    /// <summary>Into the hall as somebody to whom nothing there is new, but for one feature if a test says so.</summary>
    public void EnterHall(EGuideType fresh = EGuideType.Normal)
    {
        Driver.WaitFor(static () => SLauncherCtl.Inst != null && SMainCtl.Inst.Prepared, "the hall");
        SPlayer.Inst.SetEvaluate(5);
        foreach (var row in SHallFeatures.All.Where(row => row.Guide != fresh)) SClientCfg.Inst.SaveData(row.Guide);
        WaitFor("buttonPlay");
        Driver.Pass(3);
    }

    /// <summary>From the hall into the next level.</summary>
    public void EnterLevel()
    {
        WaitFor("buttonPlay");
        Driver.WaitFor(static () => SMainCtl.Inst.Prepared, "the hall");
        Driver.Tap("buttonPlay");
        StartLevel();
    }

    /// <summary>From the window before a level into it, past the guides that lie over it.</summary>
    public void StartLevel()
    {
        string[] ways = ["btnContinue", "button_info", "btnGuide", "button_play", "btn_start", "btnHard", "btnHardTheme"];
        // The cards of the last level are looked at first.
        Driver.WaitFor(() => ways.Append("btnCollect").Any(way => Find(way) != null), "the window before a level");
        if (Find("btnCollect") != null) Driver.Tap("btnCollect");
        Driver.WaitFor(() => ways.Any(way => Find(way) != null), "the window before a level");
        Driver.Pass(0.5);
        for (var i = 0; i < 10 && ways.FirstOrDefault(part => Find(part) != null) is { } way; i++)
        {
            Driver.Tap(way);
            Driver.Pass(0.6);
        }
        Driver.WaitFor(() => IsPlayable || Find("buttonOk") != null, "a playable board, or a tip before it");
        if (!IsPlayable) Driver.Tap("buttonOk");
        WaitForLevel();
    }

    /// <summary>Drags a good to a place of a shelf.</summary>
    public void Move(string from, int slot, string to, int place)
    {
        Driver.Drag(BoardPlay.At(SGame.Inst.FindBox(from)!, slot), BoardPlay.At(SGame.Inst.FindBox(to)!, place));
        Driver.Pass(1);
    }

    public void Save(string name)
    {
        if (Pictures != null) Driver.Save(Path.Combine(Pictures, name + ".png"));
    }

    /// <summary>Leaves behind what an earlier run would have.</summary>
    private void Know(int lv, bool online, Action<PbPlayer>? change)
    {
        SLauncherCtl.AcceptPrivacyPolicy = true;
        Driver.Run(SServer.Inst.Init);
        SPlayer.Inst.SetLv(lv);
        // Whatever the hall recommends at that level was looked at long ago.
        foreach (var row in SHallFeatures.All)
            if (row.IsActive) SClientCfg.Inst.SaveData(row.Guide);
        if (online)
        {
            // A server that doesn't know the device's player takes them over.
            var player = SPlayer.Inst.PbData;
            player.AccountId = 7;
            change?.Invoke(player);
            SPlayer.Inst.Setup(new PbGameData { Player = player }, true);
            SSessionFile.Save(new PbSessionSave { AccountId = 7, SignKey = new string('0', 40) });
        }
        SClientCfg.Inst.PauseNewGift();
        SPlayer.Inst.Save();
    }
}
