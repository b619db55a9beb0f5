using SQLite;

namespace tern.Game;

/// <summary>A numbered change of the player that waits to reach the server.</summary>
[Table("cmds")]
public partial class SCommand
{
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
