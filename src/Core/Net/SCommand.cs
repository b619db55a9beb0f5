using SQLite;

namespace tern.Game;

/// <summary>A numbered change of the player that waits to reach the server.</summary>
[Table("cmds")]
public sealed class SCommand
{
    public const string CMD_ACCOUNT_PAUSE = "/api/tern/account/pause";
    public const string CMD_ACCOUNT_RESUME = "/api/tern/account/resume";
    public const string CMD_ACCOUNT_CONFIRM_GROUP = "/api/tern/account/confirmGroup";
    public const string CMD_ACCOUNT_CLAIM_FREELIFE = "/api/tern/account/claimFreeLife";
    public const string CMD_LEVEL_START = "/api/tern/level/start";
    public const string CMD_LEVEL_RESTART = "/api/tern/level/restart";
    public const string CMD_LEVEL_FAIL = "/api/tern/level/fail";
    public const string CMD_LEVEL_WIN = "/api/tern/level/win";
    public const string CMD_LEVEL_DOUBLE_SETTLE = "/api/tern/level/doubleSettle";
    public const string CMD_LEVEL_AD_SETTLE = "/api/tern/level/adSettle";
    public const string CMD_LEVEL_LOSS = "/api/tern/level/loss";
    public const string CMD_LEVEL_REVIVE = "/api/tern/level/revive";
    public const string CMD_LEVEL_UNIMPASSE = "/api/tern/level/unimpasse";
    public const string CMD_LEVEL_UNLOCKBOX = "/api/tern/level/unlockBox";
    public const string CMD_LEVEL_ITEM_USE = "/api/tern/level/itemUse";
    public const string CMD_LEVEL_ITEM_BUY = "/api/tern/level/itemBuy";
    public const string CMD_ACCOUNT_BUY_LIFE = "/api/tern/account/buyLife";
    public const string CMD_SETTING_SET = "/api/tern/setting/set";

    public SCommand()
    {
    }

    public SCommand(long aId, string aCmd, byte[] aArgs) => (Id, Cmd, Args, At) = (aId, aCmd, aArgs, STime.NowAt());

    /// <summary>Commands reach the server in this order.</summary>
    [PrimaryKey]
    public long Id { get; set; }

    /// <summary>The path at the server.</summary>
    [MaxLength(255)]
    public string Cmd { get; set; } = "";

    /// <summary>When it happened, by the device's clock.</summary>
    public long At { get; set; }

    /// <summary>The request as it was then.</summary>
    public byte[] Args { get; set; } = [];
}
