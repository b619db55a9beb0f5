/*
 * Builds the small game that the player tests run on and can restart it in place. The constructor
 * packages the config and the level layouts, then calls Start, which drops the singletons, reads
 * the server's content and starts the commands. Files outlive Start, so a test that calls it again
 * sees what was really saved.
 */
using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

/// <summary>A small game with three design levels and a cycle of two, whose player can be left and read again.</summary>
public sealed class PlayerHost : IDisposable
{
    /// <summary>
    /// In seconds: the time one life takes to come back.
    /// </summary>
    public const int Recover = 1800;

    private readonly ContentHost content = new();

    public PlayerHost()
    {
        content.Package(SGameConfig.SaveName, Config());
        // Layouts called "gone" in the config are left out here on purpose, so that tests meet
        // levels whose file is missing.
        foreach (var number in (string[])["d1", "d2n", "d2h", "d2v", "d3n", "l1", "l2"])
            content.Package($"levels/{number}.dat", ContentHost.Level(number));
        Start();
    }

    public TestHost Game => content.Game;

    /// <summary>
    /// Asked anew on each use, so it follows the server chosen in Start.
    /// </summary>
    public string Folder => SStorage.Inst.GetPath("");

    /// <summary>Begins a run, as after a restart of the program.</summary>
    public void Start(string server = "")
    {
        // Comes first, so that what is read below fills new objects and nothing in memory survives
        // the restart.
        SSingletonManager.DisposeAll();
        SServer.Inst.SelectServerUid = server;
        Game.Read(SServer.Inst.Init());
        SCommandService.Inst.Start();
    }

    /// <summary>Reads the player alone anew.</summary>
    public static void Reread() => SPlayer.Inst.Dispose();

    public void Dispose() => content.Dispose();

    private static PbGameConfig Config()
    {
        var config = ContentHost.Config("a");
        config.LifeMax = 5;
        config.LifeRecoverDuration = Recover;
        // 30 for a batch of 3 makes 10 apiece, which the cost test relies on.
        config.Items.Add(101, new PbItemConfig { Id = 101, InitCount = 2, Price = 30, Batch = 3 });
        config.Items.Add(104, new PbItemConfig { Id = 104, Price = 20, Batch = 1 });
        config.Avatars.Add(1005, new PbAvatarConfig { Id = 1005, Conditions = { new PbCondition { Type = 1, Value = 3 } } });
        // lv2 has three playable layouts, lv3 only its first and lv4 none, which sends the fourth
        // level into the cycle.
        config.GroupPacakge = new()
        {
            Groups =
            {
                ["g0"] = new()
                {
                    Uid = "g0",
                    Levels =
                    {
                        new PbGroupLevelConfig { Id = 1, Uid = "lv1", Diffcs = { "d1", "d1", "d1" } },
                        new PbGroupLevelConfig { Id = 2, Uid = "lv2", Diffcs = { "d2n", "d2h", "d2v" }, DefDiffc = 2 },
                        new PbGroupLevelConfig { Id = 3, Uid = "lv3", Diffcs = { "d3n", "gone", "gone" }, DefDiffc = 3 },
                        new PbGroupLevelConfig { Id = 4, Uid = "lv4", Diffcs = { "gone", "gone", "gone" } },
                    },
                },
            },
        };
        config.LoopLevelPackage = new() { Levels = { new PbLoopLevelConfig { LevelNumber = "l1" }, new PbLoopLevelConfig { LevelNumber = "l2", Difficulty = 1 } } };
        config.ExtendPackage = new() { NormalLevels = { new PbExtendLevelConfig { LevelNumber = "l1" }, new PbExtendLevelConfig { LevelNumber = "l2" }, new PbExtendLevelConfig { LevelNumber = "gone" } } };
        return config;
    }
}
