namespace tern.Game;

/// <summary>Who stands on which lane of the race panels. The player's own lane is always the middle one.</summary>
public static class SRaceGrid
{
    public const int Lanes = 5;
    private const int OwnLane = 2;

    /// <summary>Each racer with lane (from 0) and rank (from 1); who finds no lane is left out.</summary>
    public static IEnumerable<(int Lane, SRacer Racer, int Rank)> Place(IReadOnlyList<SRacer> aRacers)
    {
        var lane = 0;
        // Equal scores keep the order in which the racers came.
        var ranking = aRacers.OrderByDescending(static racer => racer.Score).ToList();
        foreach (var racer in aRacers)
        {
            if (lane == OwnLane) lane++;
            if (!racer.IsSelf && lane >= Lanes) continue;
            yield return (racer.IsSelf ? OwnLane : lane++, racer, ranking.IndexOf(racer) + 1);
        }
    }
}
