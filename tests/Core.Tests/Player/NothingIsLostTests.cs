/*
 * Harms the player's files or surroundings and checks what is left after reading them again. The
 * tests play through PlayerHost, damage a file, shift the clock or change the culture, then
 * restart the game or reread the player. The kill test needs a real second process: it launches
 * this same assembly, whose Main in SavingPlayer saves in a loop until it is killed. Play prepares
 * the files for the damage tests and writes them twice, so that an earlier state exists to fall
 * back on.
 */
using System.Diagnostics;
using System.Globalization;
using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

/// <summary>What a crash, a bad disk or a wrong clock may do to the player's files.</summary>
public sealed class NothingIsLostTests : IDisposable
{
    private readonly PlayerHost host = new();

    private static SPlayer Player => SPlayer.Inst;

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(16)]
    [InlineData(61)]
    public void A_process_killed_while_it_saves_leaves_a_whole_player(int saves)
    {
        using var next = new TestHost();
        var told = "";
        // The child gets the folder of the host made above, so this process can open the same
        // files once the child is gone.
        using (var saving = Process.Start(new ProcessStartInfo("dotnet", [typeof(SavingPlayer).Assembly.Location, next.Folder]) { RedirectStandardOutput = true })!)
        {
            for (var i = 0; i < saves; i++)
                told = saving.StandardOutput.ReadLine()!;
            saving.Kill();
            // Kill only asks for the end; without the wait the child could still hold or write the
            // files opened next.
            saving.WaitForExit();
        }

        SavingPlayer.Open();

        // Only a lower bound holds, as the child may have saved more often than its lines were
        // read.
        Assert.InRange(Player.Coins, int.Parse(told, CultureInfo.InvariantCulture), int.MaxValue);
        Assert.Empty(next.Log.Errors);
        Assert.True(SCommandService.Inst.CmdLevelUnlockBox(new(), "b"));
    }

    [Theory]
    [InlineData("save.dat")]
    [InlineData("levelPool.dat")]
    [InlineData("game.db")]
    [InlineData("game.dat")]
    [InlineData("serverConfig.dat")]
    [InlineData("remoteSetting.dat")]
    [InlineData("levelVersionPackage.dat")]
    [InlineData("defaultLevelVersionPackage.dat")]
    [InlineData("../preferences.json")]
    [InlineData("../preferences.key")]
    public void A_damaged_file_never_costs_more_than_its_last_change(string name)
    {
        var path = Path.Combine(host.Folder, name);
        // Four kinds of damage: emptied, cut in half, each bit flipped, and zeros at full length.
        // They follow one another on the same player, so each round also starts from what the last
        // one recovered.
        foreach (var damage in (Func<byte[], byte[]>[])[_ => [], bytes => bytes[..(bytes.Length / 2)], bytes => [.. bytes.Select(value => (byte)~value)], bytes => new byte[bytes.Length]])
        {
            Play();
            var coins = Player.Coins;
            File.WriteAllBytes(path, damage(File.ReadAllBytes(path)));

            host.Start();

            // One round of Play earns 10 coins, so losing the last save costs 10 at most: a player
            // with 20 may come back with 10, not with 0.
            Assert.InRange(Player.Coins, coins - 10, coins);
            Assert.Equal((2, 2), (Player.Lv, Player.ItemCounts[EItemId.InitTimeAdd]));
            Assert.True(SCommandService.Inst.CmdLevelUnlockBox(new(), "b"));
            Assert.NotNull(SLevelRecordMgr.Inst.GetLevelRecord("1"));
            Assert.Equal("lv2", Player.GetNextLevel().Uid);
        }
    }

    [Fact]
    public void With_no_good_copy_left_a_new_player_begins_and_the_bad_file_is_kept_aside()
    {
        Play();
        foreach (var path in Directory.GetFiles(host.Folder, "save.dat*"))
            File.WriteAllText(path, "no player");
        // The database holds a further copy of the save; with it left in place the player would
        // not start anew.
        SServer.Inst.DBGame.Execute("delete from saveCopy");

        host.Start();

        Assert.Equal((1, 0, 5), (Player.Lv, Player.Coins, Player.Life));
        Assert.Equal("no player", File.ReadAllText(Path.Combine(host.Folder, "save.dat.damaged")));
        Assert.Contains(host.Game.Log.Errors, line => line.Contains("save.dat is damaged", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(-400, 1)]
    [InlineData(400, 0)]
    public void A_wrong_clock_delays_the_next_life_by_one_recovery_at_most(int days, int missing)
    {
        Player.ConsumeLife(1);
        // One life is missing at this point. 400 days ahead it is long due and comes back, giving
        // 5; 400 days back it stays missing, giving 4, but the wait may not grow beyond 1800
        // seconds.
        host.Game.Clock.Shift(TimeSpan.FromDays(days));
        PlayerHost.Reread();
        Assert.Equal(5 - missing, Player.Life);
        Assert.InRange(Player.LifeRecoverDuration, 0, PlayerHost.Recover);
        host.Game.Clock.Shift(TimeSpan.FromSeconds(PlayerHost.Recover));
        Player.Tick();
        Assert.Equal(5, Player.Life);
    }

    [Theory]
    [InlineData("th-TH")]
    [InlineData("ar-SA")]
    [InlineData("tr-TR")]
    public void A_device_in_another_language_reads_the_same_player(string language)
    {
        Play();
        var before = Player.PbData;
        var culture = CultureInfo.CurrentCulture;
        try
        {
            // Thai and Saudi cultures count years by other calendars, and Turkish changes the case
            // of the letter i, which upsets parsing and key lookup that follow the current
            // culture.
            CultureInfo.CurrentCulture = new CultureInfo(language);
            PlayerHost.Reread();
            // Protobuf messages compare by value, so this covers the whole player.
            Assert.Equal(before, Player.PbData);
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }
    }

    /// <summary>Leaves every file of a player who has played, each written twice.</summary>
    private static void Play()
    {
        foreach (var _ in Enumerable.Range(0, 2))
        {
            Player.SetLv(2);
            // The coins make the second round differ from the first; an unchanged player would not
            // be written again.
            Player.AddCoin(10);
            Player.ExtendLevelPool.Get(1);
            Player.Save();
            SRemoteSetting.Inst.SetInt("seen", Player.Coins);
            SRemoteSetting.Inst.Save(true);
            SDefine.CachePreferences.SetInt("seen", Player.Coins);
            SDefine.CachePreferences.Save();
            ContentHost.Store(SGameConfig.SaveName, ContentHost.Config("old", -1));
            ContentHost.Store(SServerConfig.SaveName, new PbServerConfig { Version = "s", LevelScoreAverage = 3, LevelDifficultyDownTimes = 3 });
            ContentHost.Store(SLevelVersionPackage.SaveName, new PbLevelVersionPackage { Version = new() { Num = 4, V = "d" } });
            ContentHost.Store(SDefaultLevelVersionPackage.SaveName, new PbLevelVersionPackage { Version = new() { Num = 4, V = "d" } });
        }
    }
}

/// <summary>The process that is killed: it earns, saves and tells what is certainly on the disk.</summary>
public static class SavingPlayer
{
    public static void Main(string[] args)
    {
        if (args is not [var folder])
            return;
        using var host = new TestHost(data: folder);
        Open();
        while (true)
        {
            SCommandService.Inst.CmdLevelUnlockBox(new(), "b");
            SPlayer.Inst.AddCoin(1);
            SPlayer.Inst.Save();
            // Must stay behind Save: a sum told earlier could be missing from the disk when the
            // process is killed.
            Console.WriteLine(SPlayer.Inst.Coins);
        }
    }

    /// <summary>
    /// Used by the child and by the test that reads after it, so both look in the same place with
    /// the same config.
    /// </summary>
    public static void Open()
    {
        SGameConfig.Inst.Setup(ContentHost.Config("a"));
        SStorage.Inst.SetFolder(SServer.Inst.SelectServerUid);
        SCommandService.Inst.Start();
    }
}
