using tern.Game;

namespace Tern.Tests;

/// <summary>Rooms are opened, cleaned and furnished alike by game and server.</summary>
public sealed class HomeTests
{
    private static SHomeDecorationSystem Home => SHomeDecorationSystem.Inst;

    [Fact]
    public void A_room_is_furnished_in_its_order_pays_once_and_opens_the_next()
    {
        using var game = new OnlineGame(player => (player.WinLv, player.FurniturePoints) = (60, 500));
        var (room, next) = (Home.SortRooms[0], Home.SortRooms[1]);
        Assert.Equal((true, true, false), (Home.Unlocked, room.Unlocked, next.Unlockable));
        Assert.False(next.Enter());
        var waits = room.Positions.Values.First(static position => !position.Unlocked);
        Assert.False(waits.Furnitures[0].Buy());
        Assert.True(room.Clean());
        Assert.False(room.Clean());
        Assert.False(waits.Furnitures[0].Buy());

        var points = SPlayer.Inst.FurniturePoints;
        while (!room.Completed)
        {
            var piece = room.Positions.Values.First(static position => position is { IsEmpty: true, Unlocked: true }).Furnitures[0];
            Assert.True(piece.Buy());
            Assert.False(piece.Buy());
            points -= piece.Price;
        }
        Assert.Equal(points, SPlayer.Inst.FurniturePoints);
        Assert.True(room.Receive());
        Assert.False(room.Receive());
        Assert.True(next.Unlock());
        game.AssertSame();
        Assert.Equal((true, true, true), (Home.SortRooms[0].Completed, Home.SortRooms[0].Received, Home.SortRooms[1].Unlocked));
    }

    [Fact]
    public void What_a_later_configuration_lacks_is_kept()
    {
        using var game = new OnlineGame(static player => player.WinLv = 60);
        var save = Home.PbSave;
        save.Rooms["old"] = new() { Cleaned = true };
        save.Furnitures["old"] = new() { Owned = true };
        Home.Setup(save);
        Home.SortRooms[0].Clean();
        Assert.Equal((true, true), (Home.PbSave.Rooms["old"].Cleaned, Home.PbSave.Furnitures["old"].Owned));
    }
}
