namespace tern.Game;

/// <summary>One showing of an ad; every paid impression of it gets a <see cref="suid"/> of its own.</summary>
public sealed record AdCode(string guid, string adType, string adPlace)
{
    public string suid { get; init; } = SUtil.GUID();
}

/// <summary>What the game keeps of one kind of ad: its unit at the service, failed loads, and the showing that is waited for.</summary>
internal sealed class AdUnit(string aType, int aNumber, IReadOnlyDictionary<EAdEvent, int> aOutcomes)
{
    private const int LongestPause = 60;

    public string Id = "";
    public int Retries;
    public AdCode? Code;
    public TaskCompletionSource<(int Outcome, AdInfo? Info)>? Waiting;

    /// <summary>How the present showing stands, as the number of its result's code.</summary>
    public int Outcome;

    /// <summary>Who showed it, and what it earned.</summary>
    public AdInfo? Info;

    /// <summary>As reports name it.</summary>
    public string Type => aType;

    /// <summary>As the attribution service counts it.</summary>
    public int Number => aNumber;

    public bool Take(EAdEvent happened)
    {
        if (!aOutcomes.TryGetValue(happened, out var outcome)) return false;
        Outcome = outcome;
        return true;
    }

    /// <summary>Seconds until the next attempt after one more failed load.</summary>
    public int CountFailure()
    {
        var steps = Math.Min(Retries++ + 3, 8);
        return Math.Min(steps * steps, LongestPause);
    }

    public void End()
    {
        var waiting = Waiting;
        Waiting = null;
        waiting?.SetResult((Outcome, Info));
    }
}
