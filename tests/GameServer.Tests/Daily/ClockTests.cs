using Quill.Common;
using tern.Game;
using Tern.GameServer.Tests;

namespace Tern.Tests;

public sealed class ClockTests
{
    private static readonly TimeSpan ahead = TimeSpan.FromDays(40);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_clock_that_was_ahead_blocks_nothing_once_it_is_right(bool runs)
    {
        using var game = new OnlineGame(static player => (player.Lv, player.WinLv, player.Coins) = (60, 59, 5000));
        game.Test.Clock.Shift(ahead);
        game.Start();
        game.Pass(1);
        SLevelTimeEvent.Inst.Check();
        Assert.True(SItemCollectEvent.Inst.Take());
        Assert.True(SSignInEvent.Inst.Claim());
        TakeCoins(game);

        game.Test.Clock.Shift(-ahead);
        if (!runs) game.Start();
        game.Pass(2);
        Assert.False(SSignInEvent.Inst.Claim());
        Assert.True(SItemCollectEvent.Inst.IsTaking);
        game.Send();
        game.Start();
        Assert.InRange(SLevelTimeEvent.Inst.Instance!.TimeLeft, 1, 7 * STime.SEC_PER_DAY);
        game.AssertSame();

        game.Test.Clock.Shift(TimeSpan.FromDays(1));
        game.Pass(2);
        Assert.True(SSignInEvent.Inst.Claim());
        TakeCoins(game);
        // Each side counts the day of the coins from the moment at which it heard of them.
        game.AssertSame("dayAt", "dayAdAt");
        game.Test.Clock.Shift(TimeSpan.FromDays(7));
        game.Start();
        SLevelTimeEvent.Inst.Check();
        SItemCollectEvent.Inst.Check();
        Assert.True(SItemCollectEvent.Inst.IsTaking);
        Assert.False(SLevelTimeEvent.Inst.Instance?.IsEnded);
    }

    private static void TakeCoins(OnlineGame game)
    {
        var coins = SPlayer.Inst.Coins;
        ShopGame.Buy("daily").Forget();
        game.Pass(5);
        Assert.True(SPlayer.Inst.Coins > coins);
    }
}
