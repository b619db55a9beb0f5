namespace Tern.GameServer;

/// <summary>
/// A moment later than now counts as now. The clock of a world may have been ahead once, and nobody shall wait until it is as late
/// again.
/// </summary>
internal static class PastTimes
{
    // All that lies in the past by its nature, by the server's clock. Ends lie ahead by right, and what a player holds moves with their
    // device's clock.
    private static readonly (string Table, string[] Columns)[] past =
    [
        ("world", [nameof(WorldRow.FirstDay)]),
        ("accounts", [nameof(AccountRow.BeganAt), nameof(AccountRow.ActedAt), nameof(AccountRow.SeenAt)]),
        ("done", [nameof(DoneRow.At)]),
        ("events", [nameof(LogRow.ActionAt)]),
        ("paces", [nameof(PaceRow.At)]),
        ("unions", [nameof(UnionRow.CreatedAt), nameof(UnionRow.GrownUntil)]),
        ("seats", [nameof(SeatRow.JoinedAt)]),
        ("removals", [nameof(RemovalRow.At)]),
        ("appeals", [nameof(AppealRow.AskedAt), nameof(AppealRow.ArrivedUntil)]),
        ("helps", [nameof(HelpRow.AskedAt), nameof(HelpRow.At)]),
        ("orders", [nameof(OrderRow.At), nameof(OrderRow.ShippedAt)]),
    ];

    // The game is no older: a clock that tells an earlier time has lost its own.
    private static readonly long firstEver = new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    public static void Correct(World world)
    {
        if (world.Now < firstEver) return;
        foreach (var (table, columns) in past)
            foreach (var column in columns) world.Database.Execute($"update {table} set {column} = ? where {column} > ?", world.Now, world.Now);
        SeasonStars.Correct(world);
    }
}
