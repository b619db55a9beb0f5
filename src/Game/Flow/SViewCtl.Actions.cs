namespace tern.Game;

// What the player pays for in a level. The command is stored first: only then something is taken, and the screen lets the
// effect happen only when it was.
public sealed partial class SViewCtl
{
    /// <summary>More time after the clock ran out, for an ad or for coins.</summary>
    public bool GameRevive(bool aAdModel, int aCoins) =>
        Stored(SCommandService.Inst.CmdLevelRevive(LevelCode, aAdModel), player => Pay(player, aAdModel, aCoins, player.AddGameReviveAd));

    /// <summary>New goods on blocked shelves, for an ad or for coins.</summary>
    public bool GameUnimpasse(bool aAdModel, int aCoins) =>
        Stored(SCommandService.Inst.CmdLevelUnimpasse(LevelCode, aAdModel), player => Pay(player, aAdModel, aCoins, player.AddGameUnimpasseAd));

    public Task<bool> GameUnlockBox(string aBoxUid) =>
        Task.FromResult(Stored(SCommandService.Inst.CmdLevelUnlockBox(LevelCode, aBoxUid), static player => player.AddGameUnlockBoxAd()));

    public Task<bool> UseLevelItem(EItemId aItemId, int aItemCount) =>
        Task.FromResult(Stored(SCommandService.Inst.CmdLevelItemUse(LevelCode, (int)aItemId, aItemCount), player => player.ConsumeItem(aItemId, aItemCount)));

    /// <summary>Buys the configured batch of an item, in a level or before one.</summary>
    public Task<bool> BuyLevelItem(EItemId aItemId)
    {
        var item = SGameConfig.Inst.FindItem(aItemId) ?? throw new InvalidDataException($"The item {aItemId} is not configured.");
        var level = SGame.Exist() && SGame.Inst.IsPrepared ? LevelCode : null;
        return Task.FromResult(Stored(SCommandService.Inst.CmdLevelItemBuy(level, (int)aItemId, item.batch, item.price), player =>
        {
            player.ConsumeCoin(item.price);
            player.AddItem(aItemId, item.batch);
        }));
    }

    /// <summary>Takes a life that a member of the union has sent, also above the maximum. Each is there once.</summary>
    public Task ClaimFreeLife(string aKey)
    {
        var player = SPlayer.Inst;
        if (!player.FreeLifes.ContainsKey(aKey)) return Task.CompletedTask;
        SCommandService.Inst.CmdAccountClaimFreeLife(aKey);
        player.GainLife(1);
        player.ClaimFreeLife(aKey);
        player.Save();
        return Task.CompletedTask;
    }

    private static Tern.Pbs.PbLevelCode LevelCode => SGame.Inst.PlayLevel!.LevelCode;

    private static void Pay(SPlayer player, bool ad, int coins, Action countAd)
    {
        if (ad) countAd();
        else player.ConsumeCoin(coins);
    }

    private static bool Stored(bool stored, Action<SPlayer> change)
    {
        if (!stored) return false;
        change(SPlayer.Inst);
        SPlayer.Inst.Save();
        return true;
    }
}
