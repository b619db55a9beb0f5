using System.Collections.Concurrent;

namespace tern.Log;

public static class LogManager
{
    private static readonly DefaultLogFactory _defaultFactory = new();
    private static ILogFactory? _factory;

    public static DefaultLogFactory Default => _defaultFactory;

    public static ILog GetLogger(Type type) => (_factory ?? _defaultFactory).GetLogger(type);

    public static ILog GetLogger(string name) => (_factory ?? _defaultFactory).GetLogger(name);

    public static void Registry(ILogFactory factory)
    {
        if (_factory != null && _factory != factory)
            throw new InvalidOperationException("Don't register log factory many times");
        _factory = factory;
    }
}

/// <summary>Makes one logger a class or name and keeps it for the life of the process.</summary>
public class DefaultLogFactory : ILogFactory
{
    // Filled from static initialisers, which run on any thread that first touches a class.
    private readonly ConcurrentDictionary<string, ILog> repositories = new();

    public Level Level { get; set; } = Level.ALL;

    /// <summary>Lines go to the host's log; otherwise plainly to standard output.</summary>
    public bool InEngine { get; set; } = true;

    public ILog GetLogger() => GetLogger("");

    public ILog GetLogger(Type type) =>
        repositories.GetOrAdd(type.FullName ?? type.Name, static (_, x) => new LogImpl(x.Name, x.Factory),
            (Name: ShortName(type), Factory: this));

    public ILog GetLogger(string name) =>
        repositories.GetOrAdd(name, static (key, factory) => new LogImpl(key, factory), this);

    private static string ShortName(Type type)
    {
        var arity = type.Name.IndexOf('`');
        return arity < 0 ? type.Name : type.Name[..arity];
    }
}
