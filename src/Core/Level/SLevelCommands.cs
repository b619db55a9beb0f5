using Google.Protobuf.Collections;

namespace tern.Game;

/// <summary>What levels take from the player and give.</summary>
public static class SLevelCommands
{
    public static readonly SCommandRow<PbLevelStartRequest, PbLevelStartResponse> Start = new(SCommand.CMD_LEVEL_START,
        static (player, request) => Begin(player, request.LevelCode, request.InitItems, request.AdModel))
    { HasHappened = true, IsWhole = static request => request.LevelCode != null };

    public static readonly SCommandRow<PbLevelRestartRequest, PbLevelRestartResponse> Restart = new(SCommand.CMD_LEVEL_RESTART,
        static (player, request) => Begin(player, request.LevelCode, request.InitItems, request.AdModel))
    { HasHappened = true, IsWhole = static request => request.LevelCode != null };

    public static readonly SCommandRow<PbLevelFailRequest> Fail = new(SCommand.CMD_LEVEL_FAIL) { HasHappened = true };

    /// <summary>The calendar has a command of its own for the levels of its days.</summary>
    public static readonly SCommandRow<PbLevelWinRequest, PbLevelWinResponse> Win = new(SCommand.CMD_LEVEL_WIN,
        static (_, request) => SLevelLedger.Inst.Win(request.LevelCode, request.LevelLog, request.RewardSalt),
        static (_, request) => (EPlayLevelType)request.LevelCode.Type is EPlayLevelType.Design or EPlayLevelType.Extend or EPlayLevelType.Loop or EPlayLevelType.Dev
            ? SLevelLedger.Inst.CheckEnd(request.LevelCode) : ECode.ConditionNotMet)
    { HasHappened = true, IsWhole = static request => request is { LevelCode: not null, LevelLog: not null } };

    public static readonly SCommandRow<PbLevelLossRequest, PbLevelLossResponse> Loss = new(SCommand.CMD_LEVEL_LOSS,
        static (_, request) => SLevelLedger.Inst.Loss(request.LevelCode),
        static (_, request) => SLevelLedger.Inst.CheckEnd(request.LevelCode))
    { HasHappened = true, IsWhole = static request => request.LevelCode != null };

    public static readonly SCommandRow<PbLevelDoubleSettleRequest, PbLevelDoubleSettleResponse> DoubleSettle = new(SCommand.CMD_LEVEL_DOUBLE_SETTLE,
        static (_, request) => SLevelLedger.Inst.DoubleSettle(request.LevelLog),
        static (_, request) => request.LevelCode.Player?.Buffs.GetValueOrDefault((int)EBuffId.AdSettleX2) is > 0 ? ECode.CannotDoubleSettle
            : SLevelLedger.Inst.CheckMore(request.LevelCode))
    { HasHappened = true, IsWhole = static request => request is { LevelCode: not null, LevelLog: not null } };

    public static readonly SCommandRow<PbLevelAdSettleRequest, PbLevelAdSettleResponse> AdSettle = new(SCommand.CMD_LEVEL_AD_SETTLE,
        static (_, request) => SLevelLedger.Inst.AdSettle(request.SettleMultiple),
        static (_, request) => !SPowerGauge.Has(request.SettleMultiple, request.LevelCode.ShowDifficulty > 0) ? ECode.ConditionNotMet
            : SLevelLedger.Inst.CheckMore(request.LevelCode))
    { HasHappened = true, IsWhole = static request => request.LevelCode != null };

    /// <summary>More time after the clock ran out.</summary>
    public static readonly SCommandRow<PbLevelReviveRequest> Revive = new(SCommand.CMD_LEVEL_REVIVE,
        static (player, request) => Pay(player, request.AdModel, EItemId.ReviveTimeAdd, player.AddGameReviveAd),
        static (player, request) => CanPay(player, request.AdModel, EItemId.ReviveTimeAdd));

    /// <summary>New goods on blocked shelves.</summary>
    public static readonly SCommandRow<PbLevelUnimasseRequest> Unimpasse = new(SCommand.CMD_LEVEL_UNIMPASSE,
        static (player, request) => Pay(player, request.AdModel, EItemId.ReviveCardShuffle, player.AddGameUnimpasseAd),
        static (player, request) => CanPay(player, request.AdModel, EItemId.ReviveCardShuffle));

    /// <summary>Always paid with an ad.</summary>
    public static readonly SCommandRow<PbLevelUnlockBoxRequest> UnlockBox = new(SCommand.CMD_LEVEL_UNLOCKBOX,
        static (player, _) => player.AddGameUnlockBoxAd());

    public static readonly SCommandRow<PbLevelItemUseRequest> ItemUse = new(SCommand.CMD_LEVEL_ITEM_USE,
        static (player, request) => player.ConsumeItem((EItemId)request.ItemId, request.ItemCount),
        static (player, request) => request.ItemCount < 1 ? ECode.ConditionNotMet
            : player.ItemCounts[request.ItemId] < request.ItemCount ? ECode.ItemNotEnough : ECode.Succ);

    /// <summary>The configured batch of an item, in a level or before one.</summary>
    public static readonly SCommandRow<PbLevelItemBuyRequest> ItemBuy = new(SCommand.CMD_LEVEL_ITEM_BUY,
        static (player, request) =>
        {
            player.ConsumeCoin(request.Price);
            player.AddItem(request.ItemId, request.ItemCount);
        },
        static (player, request) => SGameConfig.Inst.FindItem((EItemId)request.ItemId) is not { } item ? ECode.ItemNotExist
            : (request.Price, request.ItemCount) != (item.price, item.batch) ? ECode.ConditionNotMet
            : player.Coins < request.Price ? ECode.CoinNotEnough : ECode.Succ);

    // What the player brings along leaves the stock, unless a buff gives it for nothing.
    private static void Begin(SPlayer player, PbLevelCode level, MapField<int, int> items, bool ad)
    {
        foreach (var (item, amount) in items)
            if (amount >= 1 && !IsFree(level, (EItemId)item)) player.ConsumeItem((EItemId)item, amount);
        if (ad) player.AddGameStartAd();
        player.OnLevelPlayActive();
    }

    private static bool IsFree(PbLevelCode level, EItemId item) =>
        SPlayLevel.LimitlessBuffOf(item) is { } buff && level.Player?.Buffs.GetValueOrDefault((int)buff) is > 0;

    private static int PriceOf(EItemId item) => SGameConfig.Inst.FindItem(item)?.price ?? 0;

    private static ECode CanPay(SPlayer player, bool ad, EItemId item) => ad || player.Coins >= PriceOf(item) ? ECode.Succ : ECode.CoinNotEnough;

    private static void Pay(SPlayer player, bool ad, EItemId item, Action countAd)
    {
        if (ad) countAd();
        else player.ConsumeCoin(PriceOf(item));
    }
}
