using System.Text.Json;

namespace tern.Game;

/// <summary>Goes with each ad, so that the service can tell the game's server whose it was.</summary>
internal static class MaxCustom
{
    public static string CustomData => JsonSerializer.Serialize(new
    {
        appId = SAppFacts.AppId,
        storeId = SAppFacts.StoreId,
        serverId = 0,
        userId = SPlayer.Inst.AccountId,
        aId = SDevice.AdjustUid,
        boxSession = "",
        ver = SAppFacts.FullVersion,
    });
}
