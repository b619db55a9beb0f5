namespace tern.Game;

/// <summary>Events for the outside analytics services. Without them the events end here.</summary>
public static class SOutsideEvents
{
    private static readonly SPerHost<Listeners> Hosts = new(static _ => new Listeners());

    public static event Action<string, IReadOnlyList<(string Key, object Value)>>? Committed
    {
        add => Hosts.Current.Committed += value;
        remove => Hosts.Current.Committed -= value;
    }

    public static void Commit(string aName, params IReadOnlyList<(string Key, object Value)> aParameters) =>
        Hosts.Current.Committed?.Invoke(aName, aParameters);

    private sealed class Listeners
    {
        public Action<string, IReadOnlyList<(string Key, object Value)>>? Committed;
    }
}
