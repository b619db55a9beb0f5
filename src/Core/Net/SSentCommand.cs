using SQLite;

namespace tern.Game;

/// <summary>A command that the server has done.</summary>
[Table("sent")]
public sealed class SSentCommand : SCommand
{
    /// <summary>How it was done. A server that has lost it does it in the same way again; older games kept none.</summary>
    public byte[]? Voucher { get; set; }
}
