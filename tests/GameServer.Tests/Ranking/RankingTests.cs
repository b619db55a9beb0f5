using Google.Protobuf;
using Quill.Common;
using tern.Game;
using Tern.GameServer;
using Tern.GameServer.People;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>The stars of a season, from the win to the ranking that the game keeps at hand.</summary>
public sealed class RankingTests
{
    private const int Stars = 20_000;

    private static SPlayer Player => SPlayer.Inst;

    [Fact]
    public void Who_wins_the_most_stars_leads_their_season_lifts_their_union_and_enters_the_hall_of_fame()
    {
        using var game = new OnlineGame(static player => (player.Lv, player.WinLv, player.Name) = (30, 29, "Tess"));
        var season = Open(game, SPlayerStarRanking.Current);
        Assert.Equal((400, 0, "Tess"), (season.Players.Count, season.Self!.Member.Rank, season.Self.Player.Name));
        Assert.Equal(Enumerable.Range(1, 400), season.Players.Select(static row => row.Member.Rank));
        Assert.Equal(season.Players.OrderByDescending(static row => row.Member.Score), season.Players);
        var unions = Open(game, SUnionStarRanking.Current);
        Assert.Equal((Neighbours.Unions.Count, 0), (unions.Unions.Count, unions.Self!.Union.UnionId));

        var last = unions.Unions[^1];
        SCommandService.Inst.CmdUnionJoin(last.Union.UnionId).Forget();
        Win(game);
        Later(game, TimeSpan.FromMinutes(2));
        Open(game, SPlayerStarRanking.Current);
        Open(game, SUnionStarRanking.Current);
        Assert.Equal((Player.AccountId, 1, Stars), (season.Players[0].Member.MemberKey, season.Self!.Member.Rank, season.Self.Member.Score));
        Assert.Equal((last.Union.UnionId, last.Union.UnionId), (season.Self.Player.Union!.UnionId, unions.Unions[0].Union.UnionId));
        Assert.InRange(unions.Self!.Member.Score, last.Member.Score + Stars, int.MaxValue);

        var end = season.EndAt;
        Later(game, TimeSpan.FromSeconds(end + 1 - STime.ServerNowAt()));
        var before = Open(game, SPlayerStarRanking.Prev);
        Open(game, SPlayerStarRanking.Current);
        Assert.Equal((end + 1, 0), (season.StartAt, season.Self!.Member.Rank));
        Assert.Equal((end, Player.AccountId), (before.EndAt, before.Players[0].Member.MemberKey));
        var fame = Open(game, SPlayerStarRankingHistory.Historys);
        Assert.Equal((end, "Tess"), (fame[0].EndAt, fame[0].Players[0].Player.Name));
        Assert.Equal(fame.OrderByDescending(static past => past.EndAt), fame);
    }

    [Fact]
    public void Who_goes_for_good_leaves_every_ranking_and_the_hall_of_fame_that_a_game_keeps()
    {
        using var game = new OnlineGame(static player => (player.Lv, player.WinLv) = (30, 29));
        var (world, other) = (game.Server.World, game.Server.World.Accounts.New());
        other.At(world.Now, world.Now, static () =>
        {
            SPlayer.Inst.SetName("Zebedee");
            return true;
        });
        world.Accounts.Store(other);
        foreach (var season in (Season[])[Season.At(world.Now), Season.At(world.Now).Before])
            world.Database.Insert(new SeasonStars { Id = $"{season.Uid}:{other.Id}", Season = season.Index, AccountId = other.Id, Stars = Stars });
        Assert.Equal(["Zebedee", "Zebedee", "Zebedee"], Leaders());
        world.Database.Execute("update accounts set DeleteAt = 1, SparedUntil = null where Id = ?", other.Id);
        Later(game, TimeSpan.FromMinutes(2));
        game.Start();
        Leaders();
        Assert.DoesNotContain("Zebedee", Leaders());
        Assert.DoesNotContain("", Leaders());

        // What is known is there first, and what the server tells comes after it.
        string[] Leaders() => [.. ((SStarRankingPlayer[])[Open(game, SPlayerStarRanking.Current).Players[0], Open(game, SPlayerStarRanking.Prev).Players[0],
            Open(game, SPlayerStarRankingHistory.Historys)[0].Players[0]]).Select(static row => row.Player.Name)];
    }

    [Fact]
    public void A_ranking_is_asked_for_once_a_minute_stays_without_a_connection_and_goes_with_the_player()
    {
        using var game = new OnlineGame();
        var news = 0;
        SStarRankings.Inst.Updated += () => news++;
        game.Line.Next(TestLine.NoServer, SCommand.CMD_RANKING_PLAYER_TOP);
        Assert.Empty(Open(game, SPlayerStarRanking.Current).Players);
        var season = Open(game, SPlayerStarRanking.Current);
        Assert.Equal((400, 1), (season.Players.Count, news));
        Open(game, SPlayerStarRanking.Current);
        Later(game, TimeSpan.FromSeconds(50));
        Open(game, SPlayerStarRanking.Current);
        Assert.Equal(2, Asked());
        Later(game, TimeSpan.FromSeconds(15));
        // What is known is there before the server answers.
        game.Line.Next(TestLine.Late(1), SCommand.CMD_RANKING_PLAYER_TOP);
        Assert.True(game.Test.Run(static () => Task.FromResult(SPlayerStarRanking.Current().IsCompletedSuccessfully)));
        var told = new TaskCompletionSource();
        SStarRankings.Inst.Updated += () => told.TrySetResult();
        game.Test.Run(() => told.Task);
        Assert.Equal((3, 2), (Asked(), news));

        // Of two rows of one player the later one holds.
        Later(game, TimeSpan.FromMinutes(2));
        game.Line.Next(TestLine.Changed(static reply =>
        {
            var ranking = PbPlayerStarRankingTopResponse.Parser.ParseFrom(reply.Content);
            var copy = ranking.Ranking.Players[0].Clone();
            copy.Member.Score++;
            ranking.Ranking.Players.Add(copy);
            reply.Content = ranking.ToByteString();
        }), SCommand.CMD_RANKING_PLAYER_TOP);
        var best = season.Players[0].Member.Score;
        Open(game, SPlayerStarRanking.Current);
        game.Pass(1);
        Assert.Equal(400, season.Players.Count);
        Assert.InRange(season.Players[0].Member.Score, best + 1, int.MaxValue);

        game.Start();
        game.Line.Next(TestLine.NoServer, SCommand.CMD_RANKING_PLAYER_TOP);
        Assert.Equal(400, Open(game, SPlayerStarRanking.Current).Players.Count);
        SPlayer.Reset();
        Assert.Empty(Open(game, SPlayerStarRanking.Current).Players);

        int Asked() => game.Line.Asked.Count(static path => path == SCommand.CMD_RANKING_PLAYER_TOP);
    }

    private static T Open<T>(OnlineGame game, Func<Task<T>> ranking)
    {
        var opened = game.Test.Run(ranking);
        game.Pass(1);
        return opened;
    }

    private static void Later(OnlineGame game, TimeSpan time)
    {
        game.Test.Clock.Shift(time);
        game.Pass(1);
    }

    private static void Win(OnlineGame game)
    {
        Wins.Win(3);
        game.Send();
        // To lead takes hundreds of levels.
        Assert.Equal(1, game.Server.World.Database.Execute("update season_stars set Stars = ? where Stars = 3", Stars));
    }
}
