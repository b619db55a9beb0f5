using System.Text.Json;

namespace Tern.GameServer;

/// <summary>What players do with their account itself, and the settings that the server keeps for them.</summary>
internal sealed class AccountFeature : IServerFeature
{
    public IEnumerable<ServerAnswer> Answers =>
    [
        ServerAnswer.To(SAccountCommands.BindPlatform, Bind, CheckBind),
        ServerAnswer.To(SAccountCommands.DeleteNow, static (call, _) =>
        {
            foreach (var feature in ServerFeatures.All) feature.Leave(call);
            call.World.Accounts.Delete(call.Account);
            return null;
        }),
    ];

    public void Save(PbGameData data) => data.Setting = SRemoteSetting.Inst.PbData;

    private static ECode CheckBind(ServerCall call, PbBindPlatformRequest request)
    {
        if (PlatformAccount.Find((EAccountPlatform)request.Platform) is not { } platform) return ECode.UnsupportPlatform;
        if (PlatformAccount.UidOf(request.Exdata) is not { } uid) return ECode.ErrorPlatformExdata;
        if (call.World.Accounts.FindByPlatform(platform, uid) is { } owner && owner != call.AccountId) return ECode.SwitchAccount;
        return platform.Get(call.Account.Row).Length > 0 ? ECode.AlreadyBind : ECode.Succ;
    }

    private static PbBindPlatformResponse Bind(ServerCall call, PbBindPlatformRequest request)
    {
        var uid = PlatformAccount.UidOf(request.Exdata)!;
        PlatformAccount.Find((EAccountPlatform)request.Platform)!.Bind(call.Account, uid);
        return new PbBindPlatformResponse { PlatformUid = uid };
    }
}

/// <summary>A platform whose players can come with their account from another device.</summary>
/// <param name="Column">Where accounts keep it.</param>
/// <param name="Get">Reads it.</param>
/// <param name="Set">Writes it, into the account and into its player.</param>
internal sealed record PlatformAccount(string Column, Func<AccountRow, string> Get, Action<AccountRow, PbPlayer, string> Set)
{
    private static readonly PlatformAccount google = new(nameof(AccountRow.GooglePlayUid), static row => row.GooglePlayUid,
        static (row, player, uid) => row.GooglePlayUid = player.GooglePlayUid = uid);

    private static readonly PlatformAccount apple = new(nameof(AccountRow.AppleUid), static row => row.AppleUid,
        static (row, player, uid) => row.AppleUid = player.AppleUid = uid);

    public static PlatformAccount? Find(EAccountPlatform platform) => platform switch
    {
        EAccountPlatform.GooglePlay => google,
        EAccountPlatform.Apple => apple,
        _ => null,
    };

    /// <summary>Who signed in at the platform; none when the sign-in has failed.</summary>
    public static string? UidOf(string exdata)
    {
        try
        {
            using var document = JsonDocument.Parse(exdata);
            var root = document.RootElement;
            return root.TryGetProperty("Code", out var code) && code.GetInt32() == 1 && root.TryGetProperty("Uid", out var uid)
                && uid.GetString() is { Length: > 0 } text ? text : null;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or FormatException)
        {
            return null;
        }
    }

    public void Bind(Account account, string uid)
    {
        var player = SPlayer.Inst.PbData;
        Set(account.Row, player, uid);
        SPlayer.Inst.Setup(new PbGameData { Player = player }, true);
    }
}
