using SQLite;
using Tern.GameServer.People;

namespace Tern.GameServer;

/// <summary>
/// A union. Those of the neighbourhood are always there; the others are founded by players and kept. One that its leader has
/// closed keeps its row, so that nobody who comes back to the world later opens it again.
/// </summary>
[Table("unions")]
public sealed class UnionRow
{
    private const int FoundedSize = 30;

    /// <summary>Follows from its founding, see <see cref="ServerCall.Digest"/>. In older worlds they were counted.</summary>
    [PrimaryKey]
    public int Id { get; set; }

    public string Name { get; set; } = "";

    /// <summary>What everybody reads. Names were taken once that nobody can.</summary>
    [Ignore]
    public string ShownName => SPlayerName.ToOthers(Name, Id);

    public int Badge { get; set; }
    public int RequireLv { get; set; }
    public long CreatedAt { get; set; }
    public long CreatedBy { get; set; }

    /// <summary>0 when it is closed.</summary>
    public long Leader { get; set; }

    /// <summary>Up to here it is known who of the neighbourhood has joined.</summary>
    public long GrownUntil { get; set; }

    /// <summary>None for a union that was founded by a player.</summary>
    [Ignore]
    public PeopleUnion? People { get; private init; }

    [Ignore]
    public int Size => People?.Size ?? FoundedSize;

    [Ignore]
    public bool IsBusy => People?.IsBusy ?? true;

    internal static UnionRow Of(PeopleUnion union, long firstDay) => new()
    {
        Id = union.Id,
        Name = union.Name,
        Badge = union.Flag,
        RequireLv = union.RequireLevel,
        CreatedAt = firstDay,
        CreatedBy = union.Members[0].AccountId,
        Leader = union.Members[0].AccountId,
        People = union,
    };
}

/// <summary>Somebody's place in a union: nobody has two.</summary>
[Table("seats")]
public sealed class SeatRow
{
    [PrimaryKey]
    public long AccountId { get; set; }

    [Indexed]
    public int UnionId { get; set; }

    public long JoinedAt { get; set; }
}

/// <summary>Somebody was removed from a union. It tells those who come back to the world that they are out.</summary>
[Table("removals")]
public sealed class RemovalRow
{
    [PrimaryKey, AutoIncrement]
    public int Id { get; set; }

    [Indexed]
    public long AccountId { get; set; }

    public int UnionId { get; set; }

    public long At { get; set; }
}

/// <summary>A player's last request for lives. It stays until the next is allowed.</summary>
[Table("appeals")]
public sealed class AppealRow
{
    [PrimaryKey]
    public long Asker { get; set; }

    /// <summary>Who can help; 0 while the player is in no union.</summary>
    [Indexed]
    public int UnionId { get; set; }

    public long AskedAt { get; set; }

    /// <summary>What neighbours gave up to here has arrived.</summary>
    public long ArrivedUntil { get; set; }
}

/// <summary>A life that somebody gave. What neighbours give each other is not kept: it follows from their lives.</summary>
[Table("helps")]
public sealed class HelpRow
{
    [PrimaryKey, AutoIncrement]
    public int Id { get; set; }

    [Indexed("helps_InUnion", 1)]
    public int UnionId { get; set; }

    [Indexed("helps_Asked", 1)]
    public long Asker { get; set; }

    /// <summary>When the request was made that it answers.</summary>
    [Indexed("helps_Asked", 2)]
    public long AskedAt { get; set; }

    [Indexed("helps_InUnion", 2)]
    public long Helper { get; set; }

    [Indexed("helps_InUnion", 3)]
    public long At { get; set; }

    /// <summary>No voucher of the asker tells of it yet.</summary>
    public bool IsNew { get; set; }

    /// <summary>
    /// By it a game remembers the life, also when it has used it up. Whatever the world has lost and is told again, the same life has the
    /// same key, and is there once.
    /// </summary>
    internal string Key => $"f{AskedAt}-{Helper}";
}

/// <summary>How many lives a member has given in their union.</summary>
internal sealed class GivenCount
{
    public long Helper { get; set; }
    public int All { get; set; }
    public int Lately { get; set; }
}
