using tern.Game;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>What coins and furniture points buy.</summary>
public sealed class PriceTests
{
    private static SPlayer Player => SPlayer.Inst;

    private static SCommandService Commands => SCommandService.Inst;

    [Fact]
    public void Who_has_exactly_the_price_is_served_and_who_lacks_one_is_not()
    {
        using var game = new OnlineGame(static player => (player.WinLv, player.RenameTimes) = (60, 9));
        var (config, room) = (SGameConfig.Inst, SHomeDecorationSystem.Inst.SortRooms[0]);
        var (booster, piece) = (config.FindItem(EItemId.GameTimeLock)!, room.Positions["p1"]!.Furnitures[0]);
        foreach (var (what, price, buy) in ((string, int, Func<bool>)[])
        [
            ("a life", SAccountCommands.PriceOfLife, static () => Commands.CmdAccountBuyLife(1)),
            ("a name", Player.RenamePrice, static () => SAccountCommands.SetName.Check(Player, new() { Name = "Mia" }) == ECode.Succ),
            ("a booster", booster.price, () => Commands.CmdLevelItemBuy(null, (int)EItemId.GameTimeLock, booster.batch, booster.price)),
            ("a minute more", config.FindItem(EItemId.ReviveTimeAdd)!.price, static () => Commands.CmdLevelRevive(new(), false)),
            ("other goods", config.FindItem(EItemId.ReviveCardShuffle)!.price, static () => Commands.CmdLevelUnimpasse(new(), false)),
            ("a union", SServerConfig.Inst.UnionCreateExpendCoins, static () => SUnionCommands.Create.Check(Player, new() { Name = "Spoon & Jar" }) == ECode.Succ),
            ("a clean room", room.CleanPrice, room.Clean),
            ("a piece of furniture", piece.Price, piece.Buy),
        ])
        {
            Assert.Equal((what, false, true), (what, BuysWith(price - 1), BuysWith(price)));

            bool BuysWith(int amount)
            {
                Player.AddCoin(amount - Player.Coins);
                Player.AddFurniturePoint(amount - Player.FurniturePoints);
                return buy();
            }
        }
    }
}
