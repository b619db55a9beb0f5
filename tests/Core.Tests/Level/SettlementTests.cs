using Quill.Common;
using tern.Game;
using Tern.Tests;

namespace Tern.Core.Tests;

public sealed class SettlementTests : IDisposable
{
    private readonly PlayerHost host = new();

    private static SPlayer Player => SPlayer.Inst;

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_win_counts_once_and_survives_an_end_of_the_game_before_it_is_shown()
    {
        var (lv, coins, stars) = (Player.ShowLv, Player.Coins, Player.Stars);
        var game = Play();
        game.ToWin().Forget();
        var won = SLevelLedger.Inst.Gains.GainCoinCount;
        Assert.Null(SLevelSettlement.Inst.LevelWin(game));
        host.Start();
        Assert.True(won > 0);
        Assert.Equal((lv + 1, coins + won, stars + 3), (Player.ShowLv, Player.Coins, Player.Stars));
    }

    [Fact]
    public void A_loss_costs_one_life_and_an_ad_pays_only_after_its_own_win()
    {
        var lives = Player.Life;
        var game = Play();
        game.ToLoss();
        Assert.False(SLevelSettlement.Inst.LevelLoss(game));
        Assert.Null(SLevelSettlement.Inst.LevelAdSettle(game, 5));
        Assert.Equal((lives - 1, 1), (Player.Life, Player.ShowLv));

        game.Close();
        game = Play();
        host.Game.Run(game.ToWin);
        var coins = Player.Coins;
        Assert.Equal(4 * coins, SLevelSettlement.Inst.LevelAdSettle(game, 5)!.GainCoinCount);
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
