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
        if (stars > 0) Add(call.World, Tern.GameServer.Season.At(call.At), call.AccountId, stars);
    }

    /// <summary>What was won in a season that has not begun belongs to the present one.</summary>
    internal static void Correct(World world)
    {
        var season = Tern.GameServer.Season.At(world.Now);
        var early = world.Database.Query<SeasonStars>("select * from season_stars where Season > ?", season.Index);
        foreach (var row in early)
        {
            world.Database.Delete(row);
            Add(world, season, row.AccountId, row.Stars);
        }
    }

    private static void Add(World world, Season season, long accountId, int stars)
    {
        var id = $"{season.Uid}:{accountId}";
        var row = world.Database.Find<SeasonStars>(id) ?? new SeasonStars { Id = id, Season = season.Index, AccountId = accountId };
        row.Stars += stars;
        world.Database.InsertOrReplace(row);
    }
}
