using SQLite;

namespace Tern.GameServer;

/// <summary>What is true of the world as a whole.</summary>
[Table("world")]
public sealed class WorldRow
{
    public const int Only = 1;

    [PrimaryKey]
    public int Id { get; set; } = Only;

    public long FirstDay { get; set; }

    /// <summary>When the machine was started, by the world's clock. It changes with a clock that is set.</summary>
    public long BootAt { get; set; }

    /// <summary>Seconds by which the world's clock has been set forward in all.</summary>
    public long Leapt { get; set; }

    /// <summary>Signs what the world must believe later, see <see cref="Vouchers"/>. Older worlds have none before they sign for the first time.</summary>
    public string? Secret { get; set; }
}
