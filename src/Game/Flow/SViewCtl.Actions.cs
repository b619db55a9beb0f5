namespace tern.Game;

// What the player pays for in a level. A screen lets the effect happen only when it was paid.
public sealed partial class SViewCtl
{
    /// <summary>More time after the clock ran out, for an ad or for coins.</summary>
    public bool GameRevive(bool aAdModel, int aCoins) =>
        SCommandService.Inst.Do(SLevelCommands.Revive, new() { LevelCode = LevelCode, AdModel = aAdModel });

    /// <summary>New goods on blocked shelves, for an ad or for coins.</summary>
    public bool GameUnimpasse(bool aAdModel, int aCoins) =>
        SCommandService.Inst.Do(SLevelCommands.Unimpasse, new() { LevelCode = LevelCode, AdModel = aAdModel });

    public Task<bool> GameUnlockBox(string aBoxUid) =>
        Task.FromResult(SCommandService.Inst.Do(SLevelCommands.UnlockBox, new() { LevelCode = LevelCode, BoxUid = aBoxUid }));

    public Task<bool> UseLevelItem(EItemId aItemId, int aItemCount) =>
        Task.FromResult(SCommandService.Inst.Do(SLevelCommands.ItemUse, new() { LevelCode = LevelCode, ItemId = (int)aItemId, ItemCount = aItemCount }));

    /// <summary>Buys the configured batch of an item, in a level or before one.</summary>
    public Task<bool> BuyLevelItem(EItemId aItemId)
    {
        var item = SGameConfig.Inst.FindItem(aItemId) ?? throw new InvalidDataException($"The item {aItemId} is not configured.");
        var level = SGame.Exist() && SGame.Inst.IsPrepared ? LevelCode : null;
        return Task.FromResult(SCommandService.Inst.Do(SLevelCommands.ItemBuy,
            new() { LevelCode = level, ItemId = (int)aItemId, ItemCount = item.batch, Price = item.price }));
    }

    public Task ClaimFreeLife(string aKey) => Task.FromResult(SCommandService.Inst.Do(SAccountCommands.ClaimFreeLife, new() { Key = aKey }));

    private static Tern.Pbs.PbLevelCode LevelCode => SGame.Inst.PlayLevel!.LevelCode;
}
