using Google.Protobuf.Collections;

namespace tern.Game;

// What happens in a level, and the settings that the server keeps. True when the command was stored.
public sealed partial class SCommandService
{
    public bool CmdLevelStart(PbLevelCode aLevelCode, SDictionary<EItemId, int> aInitItems, bool aAdModel)
    {
        var request = new PbLevelStartRequest { LevelCode = aLevelCode, AdModel = aAdModel };
        AddItems(request.InitItems, aInitItems);
        return Queue(SCommand.CMD_LEVEL_START, request);
    }

    public bool CmdLevelRestart(PbLevelCode aLevelCode, SDictionary<EItemId, int> aInitItems, bool aAdModel)
    {
        var request = new PbLevelRestartRequest { LevelCode = aLevelCode, AdModel = aAdModel };
        AddItems(request.InitItems, aInitItems);
        return Queue(SCommand.CMD_LEVEL_RESTART, request);
    }

    public bool CmdLevelFail(PbLevelCode aLevelCode, PbLevelLog aLevelLog, int aFailType) =>
        Queue(SCommand.CMD_LEVEL_FAIL, new PbLevelFailRequest { LevelCode = aLevelCode, LevelLog = aLevelLog, FailType = aFailType });

    /// <param name="aLevelCode">The play.</param>
    /// <param name="aLevelLog">What happened in it.</param>
    /// <param name="aSalt">Of the reward's card packs; travels with the same bits as a signed number.</param>
    public bool CmdLevelWin(PbLevelCode aLevelCode, PbLevelLog aLevelLog, uint aSalt) =>
        Queue(SCommand.CMD_LEVEL_WIN, new PbLevelWinRequest { LevelCode = aLevelCode, LevelLog = aLevelLog, RewardSalt = unchecked((int)aSalt) });

    public bool CmdLevelDoubleSettle(PbLevelCode aLevelCode, PbLevelLog aLevelLog, double aAdRevenue) =>
        Queue(SCommand.CMD_LEVEL_DOUBLE_SETTLE, new PbLevelDoubleSettleRequest { LevelCode = aLevelCode, LevelLog = aLevelLog, AdRevenue = aAdRevenue });

    public bool CmdLevelAdSettle(PbLevelCode aLevelCode, PbLevelLog aLevelLog, int aSettleMultiple) =>
        Queue(SCommand.CMD_LEVEL_AD_SETTLE, new PbLevelAdSettleRequest { LevelCode = aLevelCode, LevelLog = aLevelLog, SettleMultiple = aSettleMultiple });

    public bool CmdLevelLoss(PbLevelCode aLevelCode, PbLevelLog aLevelLog) =>
        Queue(SCommand.CMD_LEVEL_LOSS, new PbLevelLossRequest { LevelCode = aLevelCode, LevelLog = aLevelLog });

    public bool CmdLevelRevive(PbLevelCode aLevelCode, bool aAdModel) =>
        Queue(SCommand.CMD_LEVEL_REVIVE, new PbLevelReviveRequest { LevelCode = aLevelCode, AdModel = aAdModel });

    public bool CmdLevelUnimpasse(PbLevelCode aLevelCode, bool aAdModel) =>
        Queue(SCommand.CMD_LEVEL_UNIMPASSE, new PbLevelUnimasseRequest { LevelCode = aLevelCode, AdModel = aAdModel });

    public bool CmdLevelUnlockBox(PbLevelCode aLevelCode, string aBoxUid) =>
        Queue(SCommand.CMD_LEVEL_UNLOCKBOX, new PbLevelUnlockBoxRequest { LevelCode = aLevelCode, BoxUid = aBoxUid });

    public bool CmdLevelItemUse(PbLevelCode aLevelCode, int aItemId, int aItemCount) =>
        Queue(SCommand.CMD_LEVEL_ITEM_USE, new PbLevelItemUseRequest { LevelCode = aLevelCode, ItemId = aItemId, ItemCount = aItemCount });

    /// <param name="aLevelCode">None while no level is prepared.</param>
    /// <param name="aItemId">The item.</param>
    /// <param name="aItemCount">How many.</param>
    /// <param name="aPrice">What all of them cost.</param>
    public bool CmdLevelItemBuy(PbLevelCode? aLevelCode, int aItemId, int aItemCount, int aPrice) =>
        Queue(SCommand.CMD_LEVEL_ITEM_BUY, new PbLevelItemBuyRequest { LevelCode = aLevelCode, ItemId = aItemId, ItemCount = aItemCount, Price = aPrice });

    public bool CmdAccountBuyLife(int aCount) => Queue(SCommand.CMD_ACCOUNT_BUY_LIFE, new PbBuyLifeRequest { Count = aCount });

    /// <summary>Sends changed settings; <see cref="SRemoteSetting"/> gathers them.</summary>
    public bool CmdSettingSet(PbSettingSetRequest aChanges) => Queue(SCommand.CMD_SETTING_SET, aChanges);

    private static void AddItems(MapField<int, int> into, SDictionary<EItemId, int> items)
    {
        foreach (var (item, count) in items)
            into[(int)item] = count;
    }
}
