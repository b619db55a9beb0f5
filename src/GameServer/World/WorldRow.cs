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
}
