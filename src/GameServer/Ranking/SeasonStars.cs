using SQLite;

namespace Tern.GameServer;

/// <summary>The stars that an account has won in a season. Those of neighbours follow from their lives.</summary>
[Table("season_stars")]
public sealed class SeasonStars
{
    [PrimaryKey]
    public string Id { get; set; } = "";

    [Indexed]
    public int Season { get; set; }

    [Indexed]
    public long AccountId { get; set; }

    public int Stars { get; set; }

    /// <summary>Notes what a win has brought.</summary>
    internal static void Count(ServerCall call, int stars)
    {
        if (stars <= 0) return;
        var season = Tern.GameServer.Season.At(call.At);
        var id = $"{season.Uid}:{call.AccountId}";
        var row = call.World.Database.Find<SeasonStars>(id) ?? new SeasonStars { Id = id, Season = season.Index, AccountId = call.AccountId };
        row.Stars += stars;
        call.World.Database.InsertOrReplace(row);
    }
}
