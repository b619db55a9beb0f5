using Quill.Common;
using tern.Game;
using Tern.GameServer;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>
/// Plays at random on a bad line and a bad machine, and looks again and again whether game and server agree about every
/// field of the player.
/// </summary>
public static class DriftRun
{
    private const int BetweenLooks = 40;

    // Each side counts these by itself, or they come with time.
    internal static readonly string[] OfTheMoment =
    [
        "life", "freeLifes", "buffs", "beginAt", "endAt", "activeAt", "dayAt", "dayAdAt", "activeDayKey", "activeDays", "ctActiveDays", "dayDoubleSettleTimes",
        "dailyCounters", "uid", "instanceId", "prevEndAt",
    ];

    private static readonly (string Name, int Weight, Action<OnlineGame, Random> Happens)[] mishaps =
    [
        ("LOST REPLY", 4, static (game, random) => game.Line.Next(TestLine.LostReply, times: random.Next(1, 4))),
        ("HTTP 500", 3, static (game, random) => game.Line.Next(TestLine.Status(500), times: random.Next(1, 3))),
        ("NO SERVER", 3, static (game, random) => game.Line.Next(TestLine.NoServer, times: random.Next(1, 6))),
        ("LOST SESSION", 1, static (game, _) => game.Line.Next(TestLine.Code(5), "/level/")),
        ("COPY", 2, static (game, _) => game.Line.RepeatOne()),
        ("NEW SERVER", 2, static (game, _) => game.RestartServer()),
        ("RESTART", 2, static (game, _) =>
        {
            SPlayer.Inst.Save();
            game.Start();
        }),
        // Killed: what was not written is gone.
        ("KILL", 2, static (game, _) => game.Start()),
        ("OTHER TIME", 2, static (game, random) =>
        {
            // The game tells when it is put aside and when it is taken up again. Sometimes the player sets the clock back, which is
            // the world's, too, where they have one of their own.
            SCommandService.Inst.CmdPause();
            game.Test.Clock.Shift(TimeSpan.FromHours(random.Next(game.Server.World.Settings.IsShared ? 0 : -10, 40)));
            SPlayer.Inst.Tick();
            SCommandService.Inst.CmdResume();
        }),
    ];

    /// <summary>Tells what differs, with what had happened since both agreed; empty when nothing ever did.</summary>
    /// <param name="seed">The same seed brings the same run.</param>
    /// <param name="plays">How many things the player does.</param>
    /// <param name="done">Looks on after each of them.</param>
    /// <param name="shared">In a world in which strangers play, too: it believes less, and must agree all the same.</param>
    public static string Play(int seed, int plays, Action<int>? done = null, bool shared = false)
    {
        var random = new Random(seed);
        // Every second one has come far enough for all contests.
        var lv = seed % 2 == 0 ? 50 : 12;
        using var game = new OnlineGame(player => (player.Lv, player.WinLv, player.Coins) = (lv, lv - 1, 2000), _ => ShopPlays.OpenStore(new Random(seed)), shared: shared);
        var (since, settled) = (new List<string>(), "");
        // A login would hide a fault: what the game knows holds.
        game.Line.OnLogin = player => settled += Unlike(game, player);
        for (var i = 1; i <= plays; i++)
        {
            if (random.Next(4) == 0)
            {
                var mishap = Draw(mishaps, static row => row.Weight, random);
                mishap.Happens(game, random);
                since.Add(mishap.Name);
            }
            since.Add(PlayOne(game, random));
            if (random.Next(3) == 0) game.Pass(random.Next(1, 5));
            done?.Invoke(i);
            if (i % BetweenLooks != 0 && i != plays) continue;
            Settle(game);
            if (settled + game.Compare(ShopPlays.TimesOf(since)) is { Length: > 0 } difference) return $"seed {seed}, play {i}: {difference}\nsince both agreed: {string.Join(", ", since)}\n{Refusals(game)}";
            since.Clear();
        }
        return "";
    }

    /// <summary>The player does anything, and tells what.</summary>
    internal static string PlayOne(OnlineGame game, Random random)
    {
        var play = Draw(DriftPlays.All, static row => row.Weight, random);
        play.Do(game, random);
        return play.Name;
    }

    /// <summary>The line is good again, and all that was on its way arrives.</summary>
    internal static void Settle(OnlineGame game)
    {
        game.Line.Clear();
        ShopPlays.Settle(game);
    }

    /// <summary>What the world has of a player who has nothing more to tell, and has it otherwise.</summary>
    private static string Unlike(OnlineGame game, LocalPlayer player)
    {
        if (player.IsWaiting || player.ServerKnowsMore || player.AccountId == 0 || game.Server.World.Accounts.Find(player.AccountId) is not { } account) return "";
        var known = account.At(STime.NowAt(), game.Server.World.Now, static () => SPlayer.Inst.TakeSave());
        // The calendar notices only when somebody looks that a month has begun.
        _ = SDailyChallengeEvent.Inst.CurrentMonth;
        return OnlineGame.Differ(Saved(SPlayer.Inst.TakeSave()), Saved(known), [.. OfTheMoment, "accountId"]);

        static PbGameData Saved(PbSave save)
        {
            var data = new PbGameData { Player = save.Player };
            AccountState.AddSaved(data, save);
            return data;
        }
    }

    /// <summary>Where both sides come apart the server has mostly said no.</summary>
    private static string Refusals(OnlineGame game) => string.Join("\n", game.Test.Log.Lines.Select(static line => line.Line)
        .Where(line => line.Contains("is refused", StringComparison.Ordinal)).TakeLast(10));

    private static T Draw<T>(IReadOnlyList<T> rows, Func<T, int> weight, Random random)
    {
        var left = random.Next(rows.Sum(weight));
        return rows.First(row => (left -= weight(row)) < 0);
    }
}
