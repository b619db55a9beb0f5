using SQLite;

namespace Tern.GameServer;

/// <summary>An order of the shop, from its beginning to its delivery.</summary>
[Table("orders")]
public sealed class OrderRow
{
    [PrimaryKey]
    public string Uid { get; set; } = "";

    [Indexed]
    public long AccountId { get; set; }

    /// <summary>As the request named it: "purchase", "passEvent", "vipPassEvent" or "noAdEvent".</summary>
    public string Type { get; set; } = "";

    /// <summary>Which one of its kind.</summary>
    public string Item { get; set; } = "";

    /// <summary>The product to be paid; empty for what costs no money.</summary>
    public string Sku { get; set; } = "";

    public long At { get; set; }

    /// <summary>0 until it is delivered.</summary>
    public long ShippedAt { get; set; }
}
