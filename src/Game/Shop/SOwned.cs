namespace tern.Game;

/// <summary>
/// What the player has of all that is sold once. It changes with a purchase, but also when somebody pays late, when a login
/// tells of another device, and when a pass runs out.
/// </summary>
/// <param name="HasNoAds">The pack that ends the ads.</param>
/// <param name="IsVip">A VIP pass runs.</param>
/// <param name="Pass">The running pass; none between two.</param>
/// <param name="IsPremium">Its better track is open.</param>
/// <param name="Bundle">The beginner bundle that is still to be had.</param>
internal readonly record struct SOwned(bool HasNoAds, bool IsVip, string? Pass, bool IsPremium, string? Bundle)
{
    public static SOwned Now => new(SNoAdEvent.Inst.IsActivated(), SVipPassEvent.Inst.IsActivated(), IPremiumPass.Current?.PassUid,
        IPremiumPass.Current is { IsPremium: true }, SPurchaseMgr.Inst.BeginnerBundle?.Uid);
}
