using tern.Game;

namespace Tern.Tests;

/// <summary>Prices and gifts of the album change while somebody plays.</summary>
public sealed class NewConfigurationTests
{
    private static SThemeCollectSystem Album => SThemeCollectSystem.Inst;

    [Fact]
    public void Doubles_and_sets_are_worth_what_the_new_configuration_says()
    {
        using var game = new OnlineGame(static player => (player.WinLv, player.Tickets) = (20, 100_000));
        var child = Album.Themes[0].Childs[0];
        for (var i = 0; i < 2000 && !child.Completed; i++) Album.OpenBox(2);
        game.Send();
        // The player has looked at the gift before.
        Assert.NotEmpty(child.RewardPackage.Rewards);
        var config = game.Server.World.Content.Game.Clone();
        config.Version = new() { V = "9.0.0", Num = config.Version.Num + 1 };
        foreach (var card in config.ThemeCollectConfig.Cards.Values) card.Price += 7;
        config.ThemeCollectConfig.Themes[child.Theme.Id].Childs[child.Id].Rewards[0].Amount += 3;
        var worth = Album.ConvertibleTickets + 7 * Album.ConvertibleCardCount;

        // The server's album is made anew from it, the game's has been there before.
        game.RestartServer();
        game.Server.Publish(config);
        SCommandService.Inst.CmdPause();
        game.Send();
        Assert.Equal(worth, Album.ConvertibleTickets);
        Assert.True(Album.ConvertibleCards2Ticket());
        Assert.True(child.Receive());
        game.AssertSame();
    }
}
