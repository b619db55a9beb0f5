using tern.Game;
using Tern.Tests;

namespace Tern.Core.Tests;

public sealed class SettlementTests : IDisposable
{
    private readonly PlayerHost host = new();

    private static SPlayer Player => SPlayer.Inst;

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_win_counts_once_however_often_it_is_shown_and_survives_a_sudden_end()
    {
        var (lv, coins, stars) = (Player.ShowLv, Player.Coins, Player.Stars);
        var game = Play();
        host.Game.Run(game.ToWin);

        // Ended before the win was settled: the level is still to play, and nothing is lost.
        host.Start();
        Assert.Equal((lv, coins, Player.TotalLifeMax), (Player.ShowLv, Player.Coins, Player.Life));

        game = Play();
        host.Game.Run(game.ToWin);
        var gains = SLevelSettlement.Inst.LevelWin(game)!;
        Assert.True(gains is { Coins: > 0, Stars: 3 });
        Assert.Null(SLevelSettlement.Inst.LevelWin(game));
        host.Start();
        Assert.Equal((lv + 1, coins + gains.Coins, stars + 3), (Player.ShowLv, Player.Coins, Player.Stars));
    }

    [Fact]
    public void A_loss_costs_one_life_and_an_ad_pays_only_after_its_own_win()
    {
        var lives = Player.Life;
        var game = Play();
        game.ToLoss();
        Assert.True(SLevelSettlement.Inst.LevelLoss(game));
        Assert.False(SLevelSettlement.Inst.LevelLoss(game));
        Assert.Null(SLevelSettlement.Inst.LevelAdSettle(game, 5));
        Assert.Equal((lives - 1, 1), (Player.Life, Player.ShowLv));

        game.Close();
        game = Play();
        host.Game.Run(game.ToWin);
        var coins = SLevelSettlement.Inst.LevelWin(game)!.Coins;
        Assert.Equal(4 * coins, SLevelSettlement.Inst.LevelAdSettle(game, 5)!.Coins);
        Assert.Null(SLevelSettlement.Inst.LevelAdSettle(game, 5));
        Assert.Equal(5 * coins, Player.Coins);
    }

    private SGame Play()
    {
        var layout = PlayTests.Layout(boxes: 9, styles: 10, sets: 24, vacant: 5);
        layout.Version.Num = 9;
        SGameConfig.Inst.UpdateLevel("d1", layout);
        var game = SGame.Inst;
        host.Game.Run(async () =>
        {
            var level = Player.GetNextLevel();
            await level.Init();
            await game.Open(level, false);
            await game.Ready();
        });
        return game;
    }
}
