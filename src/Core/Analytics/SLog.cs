using System.Globalization;

namespace tern.Game;

/// <summary>One analytics event with its parameters.</summary>
public sealed class SLog(string aName)
{
    public string Name { get; } = aName;

    public SSerializableDictionary<string, string> Parameters { get; } = new();

    public SLog AddParameter(string aKey, object? aValue)
    {
        Parameters[aKey] = Convert.ToString(aValue, CultureInfo.InvariantCulture) ?? "";
        return this;
    }

    public void Commit() => SLogService.Current.Take(this, false);

    /// <summary>An event of the start road, which has a funnel of its own.</summary>
    public void CommitLauncher() => SLogService.Current.Take(this, true);
}

/// <summary>
/// Takes the events of the game. There is nobody to send them to while the game plays offline, so they end here; whoever
/// collects them listens to <see cref="Committed"/>.
/// </summary>
public sealed class SLogService
{
    private static readonly SPerHost<SLogService> Hosts = new(static _ => new SLogService());

    public static SLogService Current => Hosts.Current;

    public event Action<SLog, bool>? Committed;

    public static SLog CreateLog(string aName) => new(aName);

    /// <summary>Reports a failure that the game got over.</summary>
    public static void CatchError(Exception aError) => CreateLog("catchError").AddParameter("message", aError.Message)
        .AddParameter("source", aError.Source).AddParameter("stackTrace", aError.StackTrace).Commit();

    internal void Take(SLog aLog, bool aLauncher) => Committed?.Invoke(aLog, aLauncher);
}
