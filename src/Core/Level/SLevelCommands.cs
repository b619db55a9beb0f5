namespace tern.Game;

/// <summary>What a level takes from the player and gives.</summary>
public static class SLevelCommands
{
    public static readonly SCommandRow<PbLevelItemUseRequest> ItemUse = new(SCommand.CMD_LEVEL_ITEM_USE,
        static (player, request) => player.ConsumeItem((EItemId)request.ItemId, request.ItemCount));

    public static readonly SCommandRow<PbLevelItemBuyRequest> ItemBuy = new(SCommand.CMD_LEVEL_ITEM_BUY, static (player, request) =>
    {
        player.ConsumeCoin(request.Price);
        player.AddItem((EItemId)request.ItemId, request.ItemCount);
    });
}
