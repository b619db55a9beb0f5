using Quill.Common;
using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;
using tern.Game;

namespace Tern.Tests;

/// <summary>The whole game from its opening, without a window, played by a hand.</summary>
internal sealed class GamePlay : IPartFinder
{
    private static readonly string? Pictures = Environment.GetEnvironmentVariable("TERN_PICTURES");

    private GamePlay(TestHost test, GameDriver driver) => (Test, Driver) = (test, driver);

    public TestHost Test { get; }

    public GameDriver Driver { get; }

    /// <param name="play">Plays; the start screen is about to come up.</param>
    /// <param name="lv">The player's level; 0 for somebody who has never been here.</param>
    /// <param name="packaged">The packaged files, if not all of them.</param>
    public static void Run(Action<GamePlay> play, int lv = 0, string? packaged = null)
    {
        using var test = new TestHost(packaged: packaged ?? PackedContent.Folder);
        GameDriver.Play(test.Host, driver =>
        {
            var game = new GamePlay(test, driver);
            driver.Parts = game;
            if (lv > 0) game.Know(lv);
            SLauncherCtl.Open();
            try
            {
                play(game);
            }
            catch
            {
                game.Save("failure");
                throw;
            }
            finally
            {
                // The blurred screen behind a window ends on the thread that drew it.
                SSingletonManager.DisposeAll();
            }
        });
    }

    public System.Numerics.Vector2? Find(string name) => UiRoot.Current.PointOf(name);

    public bool Shows(string part) => Find(part) != null;

    public void WaitFor(string part) => Driver.WaitFor(() => Shows(part), $"the part \"{part}\"");

    public void WaitForLevel() =>
        Driver.WaitFor(static () => SLauncherCtl.Inst != null && SMainCtl.Inst.Prepared && SGame.Exist() && SGame.Inst.IsGameing, "a playable board");

    /// <summary>From the hall into the next level.</summary>
    public void EnterLevel()
    {
        WaitFor("buttonPlay");
        Driver.WaitFor(static () => SMainCtl.Inst.Prepared, "the hall");
        Driver.Tap("buttonPlay");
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
    private void Know(int lv)
    {
        SLauncherCtl.AcceptPrivacyPolicy = true;
        Driver.Run(SServer.Inst.Init);
        SPlayer.Inst.SetLv(lv);
        SPlayer.Inst.Save();
    }
}
