using Quill.Common;
using tern.Game;
using Tern.GameServer.Tests;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>What players do in the shop and with what they have bought there.</summary>
internal static class ShopPlays
{
    private const string Purchase = "buy at the store";
    private const string Gift = "free coins";

    private static readonly string[] passes = ["noAdEvent", "vipPassEvent", "passEvent"];

    public static IReadOnlyList<DriftPlay> All { get; } =
    [
        // Also what is not for sale now, and while another purchase is under way: the rules refuse it.
        new(Purchase, 5, static (_, random) =>
        {
            string[] all = [.. passes, .. SPurchaseMgr.Inst.Purchases.Keys];
            ShopGame.Buy(all[random.Next(all.Length)]).Forget();
        }),
        new(Gift, 3, static (_, _) => ShopGame.Buy("daily").Forget()),
        new("day of the VIP pass", 3, static (_, random) => SVipPassEvent.Inst.Claim(SVipPassDay.KeyOf(random.Next(8)))),
        new("ad for doubled levels", 2, static (_, random) =>
        {
            if (random.Next(2) == 0) SAdBuffEvent.Inst.Open();
            else if (!SPlayer.Inst.IsBuffActivate(EBuffId.AdSettleX2)) SAdBuffEvent.Inst.Activate(0.01);
        }),
    ];

    private static bool IsWaiting => ShopGame.Held != "[]" || SCommandService.Inst.CommandCount() > 0;

    /// <summary>The player pays, pays later or thinks better of it.</summary>
    public static void OpenStore(Random random) => SPartners.Current.Store = new SLocalStore
    {
        Ask = _ => Task.FromResult((EStoreAnswer)random.Next(4)),
    };

    /// <summary>Waits for all that has been paid. What the game has lost sight of comes back with its next start.</summary>
    public static void Settle(OnlineGame game)
    {
        game.Pass(15);
        for (var i = 0; i < 3 && IsWaiting; i++)
        {
            game.Start();
            game.Pass(70);
        }
        Assert.False(IsWaiting);
    }

    /// <summary>What may differ after a purchase: each side counts its time from the moment at which it heard of it.</summary>
    public static string[] TimesOf(IReadOnlyCollection<string> plays) =>
        plays.Contains(Purchase) ? OnlineGame.TimesOfPurchase : plays.Contains(Gift) ? ["dayAt", "dayAdAt"] : [];
}
