namespace tern.Game;

/// <summary>What the hall shows of the offers.</summary>
internal static class SShopHall
{
    public static readonly SHallFeature VipPass = new("buttonVipEvent", EGuideType.Vip)
    {
        IsOpen = static () => Pass.CheckConditions(false),
        Conditions = static () => Pass.Config.Conditions,
        // A pass that is over may still have days to fetch.
        EndAt = static () => Pass.EndAt > STime.ServerNowAt() ? Pass.EndAt : 0,
        Title = "vip.s.vip",
        Badge = static () => SHallFeature.Count(IsRunning ? Pass.Days.Values.Count(static day => !day.Received && day.DayIndex <= Pass.CurrentDayIndex()) : 0),
        Open = static () => (IsRunning ? SVipPassEventOpenWindow.Open() : SVipPassEventWindow.Open()).Forget(),
    };

    public static readonly SHallFeature NoAds = new("buttonVipLong", EGuideType.VipLong)
    {
        IsOpen = static () => SOffer.IsNoAdsOnSale,
        Open = static () => SVipLongWindow.Open(false).Forget(),
    };

    public static readonly SHallFeature NewGift = new("buttonNewGift", EGuideType.NewGift)
    {
        IsOpen = static () => SPurchaseMgr.Inst.BeginnerBundle != null,
        Open = static () => SNewGiftWindow.Open(false).Forget(),
        Introduce = new(static () =>
        {
            SClientCfg.Inst.PauseNewGift();
            SNewGiftWindow.Open(false).Forget();
        }, SNewGiftWindow.Prepare),
    };

    private static SVipPassEvent Pass => SVipPassEvent.Inst;

    private static bool IsRunning => Pass.IsActivated() || !Pass.IsAllClaimed();
}
