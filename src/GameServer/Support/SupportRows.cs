using SQLite;

namespace Tern.GameServer;

/// <summary>A device that writes to the help desk.</summary>
[Table("supportClients")]
public sealed class SupportClientRow
{
    [PrimaryKey]
    public string Uid { get; set; } = "";

    /// <summary>Issued at each login; signs what follows.</summary>
    public string Key { get; set; } = "";

    /// <summary>The uid of the player who wrote last; empty as long as nobody has.</summary>
    [Indexed]
    public string User { get; set; } = "";
}

/// <summary>A message of its conversation.</summary>
[Table("supportMessages")]
public sealed class SupportMessageRow
{
    [PrimaryKey, AutoIncrement]
    public long Id { get; set; }

    [Indexed]
    public string Client { get; set; } = "";

    /// <summary>Counts up through the conversation.</summary>
    public int Number { get; set; }
    public int Type { get; set; }
    public string Text { get; set; } = "";
    public long At { get; set; }
}
