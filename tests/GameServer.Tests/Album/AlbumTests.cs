using tern.Game;
using Tern.GameServer;
using Tern.GameServer.People;

namespace Tern.Tests;

/// <summary>Cards, sets, boxes and swaps, alike for game and server.</summary>
public sealed class AlbumTests
{
    private static SThemeCollectSystem Album => SThemeCollectSystem.Inst;

    [Fact]
    public void A_box_gives_game_and_server_the_same_cards_for_exactly_its_price()
    {
        var price = 0;
        using var game = new OnlineGame(player => (player.WinLv, player.Tickets) = (20, (price = SGameConfig.Inst.ThemeCollectConfig.SortBoxs[0].Price) - 1));
        Assert.Null(Album.OpenBox(0));
        Assert.Null(Album.OpenBox(-1));
        Assert.Null(Album.OpenBox(99));
        game.Change(player => player.Tickets = 2 * price);
        Assert.NotEmpty(Album.OpenBox(0)!.RewardPackage.CardRewards);
        Assert.NotNull(Album.OpenBox(0));
        Assert.Null(Album.OpenBox(0));
        Assert.True(Album.Cards.Values.Sum(static card => card.Count) > 0);
        game.AssertSame();
    }

    [Fact]
    public void A_complete_set_pays_once_and_doubles_become_tickets()
    {
        using var game = new OnlineGame(static player => (player.WinLv, player.Tickets) = (20, 100_000));
        var child = Album.Themes[0].Childs[0];
        Assert.False(child.Receive());
        for (var i = 0; i < 2000 && !child.Completed; i++) Album.OpenBox(2);
        Assert.True(child.Receive());
        Assert.False(child.Receive());
        var (tickets, worth) = (SPlayer.Inst.Tickets, Album.ConvertibleTickets);
        Assert.True(Album.ConvertibleCards2Ticket());
        Assert.False(Album.ConvertibleCards2Ticket());
        Assert.Equal((tickets + worth, 0, 1), (SPlayer.Inst.Tickets, Album.ConvertibleCardCount, Album.ExchangeTimes));
        game.AssertSame();
        Assert.True(Album.Themes[0].Childs[0].Received);
    }

    [Fact]
    public void What_the_album_lacks_or_cannot_show_is_kept()
    {
        using var game = new OnlineGame(static player => player.WinLv = 20);
        SServerConfig.Inst.Setup(new Tern.Pbs.PbServerConfig { EnableThemeCollectSystem = false });
        Album.Setup(new Tern.Pbs.PbThemeCollectSystem { Cards = { ["old"] = new() { Count = 2 }, ["sea_01"] = new() { Count = 3 } } });
        Album.AddCard(new SRewardThemeCard("old", 1));
        Assert.Equal((3, 3), (Album.PbSave.Cards["old"].Count, Album.PbSave.Cards["sea_01"].Count));
    }

    [Fact]
    public void Albums_of_neighbours_fit_their_level_and_can_be_visited()
    {
        using var game = new OnlineGame(static player => player.WinLv = 20);
        // What a person of that level holds on average of the 54 cards.
        foreach (var (level, cards) in new[] { (10, 0), (21, 11), (55, 33), (120, 45), (370, 53) })
            Assert.Equal(cards, Neighbours.All.Take(200).Average(person => NeighbourAlbum.Of(person, level).Cards.Count), 1.5);

        var neighbour = Neighbours.All.First(static person => person.Union != null);
        var visit = Visit(neighbour.AccountId)!;
        Assert.Equal((neighbour.Name, neighbour.Union!.Name), (visit.PlayerInfo.Name, visit.UnionInfo!.Name));
        Assert.Equal(NeighbourAlbum.Of(neighbour, visit.PlayerInfo.Lv).Cards.Count, visit.ThemeCollectSystem.Cards.Values.Count(static card => card.Completed));
        Assert.Equal(0, Album.Cards.Values.Sum(static card => card.Count));
        Assert.Null(Visit(12345));

        Album.AddCard(new SRewardThemeCard("sea_01", 2));
        SPlayer.Inst.Save();
        Assert.NotNull(Visit(SPlayer.Inst.AccountId));

        SThemeCollectVisitInfo? Visit(long id)
        {
            SThemeCollectVisitInfo? found = null;
            game.Test.Run(async () => found = await SCommandService.Inst.CmdThemeCollectVisit(id));
            return found;
        }
    }
}
