/*
 * Turns the events of a level, from start through item use to win or loss, into commands. Each
 * method packs its arguments into a protobuf request and hands it to Do with the matching entry of
 * SLevelCommands; the result of Do is returned unchanged. Nothing is checked here, so the caller
 * must pass values that belong to the play named by the level code.
 */
using Google.Protobuf.Collections;

namespace tern.Game;

// What happens in a level.
public sealed partial class SCommandService
{
    public bool CmdLevelStart(PbLevelCode aLevelCode, SDictionary<EItemId, int> aInitItems, bool aAdModel)
    {
        var request = new PbLevelStartRequest { LevelCode = aLevelCode, AdModel = aAdModel };
        // Filled after construction, because protobuf gives a map field no setter; its entries
        // have to be copied in.
        AddItems(request.InitItems, aInitItems);
        return Do(SLevelCommands.Start, request);
    }

    /// <summary>
    /// Takes the same arguments as a start but goes out as its own command, with the items packed
    /// afresh.
    /// </summary>
    public bool CmdLevelRestart(PbLevelCode aLevelCode, SDictionary<EItemId, int> aInitItems, bool aAdModel)
    {
        var request = new PbLevelRestartRequest { LevelCode = aLevelCode, AdModel = aAdModel };
        AddItems(request.InitItems, aInitItems);
        return Do(SLevelCommands.Restart, request);
    }

    /// <summary>
    /// Carries a fail type beside the log, which CmdLevelLoss does not.
    /// </summary>
    public bool CmdLevelFail(PbLevelCode aLevelCode, PbLevelLog aLevelLog, int aFailType) =>
        Do(SLevelCommands.Fail, new() { LevelCode = aLevelCode, LevelLog = aLevelLog, FailType = aFailType });

    /// <param name="aLevelCode">The play.</param>
    /// <param name="aLevelLog">What happened in it.</param>
    /// <param name="aSalt">Of the reward's card packs; travels with the same bits as a signed number.</param>
    public bool CmdLevelWin(PbLevelCode aLevelCode, PbLevelLog aLevelLog, uint aSalt) =>
        Do(SLevelCommands.Win, new() { LevelCode = aLevelCode, LevelLog = aLevelLog, RewardSalt = ToSigned(aSalt) });

    public bool CmdLevelDoubleSettle(PbLevelCode aLevelCode, PbLevelLog aLevelLog, double aAdRevenue) =>
        Do(SLevelCommands.DoubleSettle, new() { LevelCode = aLevelCode, LevelLog = aLevelLog, AdRevenue = aAdRevenue });

    /// <summary>
    /// Sends the multiple itself, whereas CmdLevelDoubleSettle sends the ad revenue.
    /// </summary>
    public bool CmdLevelAdSettle(PbLevelCode aLevelCode, PbLevelLog aLevelLog, int aSettleMultiple) =>
        Do(SLevelCommands.AdSettle, new() { LevelCode = aLevelCode, LevelLog = aLevelLog, SettleMultiple = aSettleMultiple });

    public bool CmdLevelLoss(PbLevelCode aLevelCode, PbLevelLog aLevelLog) =>
        Do(SLevelCommands.Loss, new() { LevelCode = aLevelCode, LevelLog = aLevelLog });

    public bool CmdLevelRevive(PbLevelCode aLevelCode, bool aAdModel) =>
        Do(SLevelCommands.Revive, new() { LevelCode = aLevelCode, AdModel = aAdModel });

    public bool CmdLevelUnimpasse(PbLevelCode aLevelCode, bool aAdModel) =>
        Do(SLevelCommands.Unimpasse, new() { LevelCode = aLevelCode, AdModel = aAdModel });

    public bool CmdLevelUnlockBox(PbLevelCode aLevelCode, string aBoxUid) =>
        Do(SLevelCommands.UnlockBox, new() { LevelCode = aLevelCode, BoxUid = aBoxUid });

    /// <summary>
    /// Sends the item id as a plain number, so a caller that holds an EItemId must cast it.
    /// </summary>
    public bool CmdLevelItemUse(PbLevelCode aLevelCode, int aItemId, int aItemCount) =>
        Do(SLevelCommands.ItemUse, new() { LevelCode = aLevelCode, ItemId = aItemId, ItemCount = aItemCount });

    /// <param name="aLevelCode">None while no level is prepared.</param>
    /// <param name="aItemId">The item.</param>
    /// <param name="aItemCount">How many.</param>
    /// <param name="aPrice">What all of them cost.</param>
    public bool CmdLevelItemBuy(PbLevelCode? aLevelCode, int aItemId, int aItemCount, int aPrice) =>
        Do(SLevelCommands.ItemBuy, new() { LevelCode = aLevelCode, ItemId = aItemId, ItemCount = aItemCount, Price = aPrice });

    /// <summary>
    /// The map is keyed by number, hence the cast. Setting by index overwrites an existing key
    /// where Add would throw. Zero counts are copied too, and an empty dictionary leaves the map
    /// empty.
    /// </summary>
    private static void AddItems(MapField<int, int> into, SDictionary<EItemId, int> items)
    {
        foreach (var (item, count) in items)
            into[(int)item] = count;
    }
}
