namespace tern.Game;

/// <summary>Takes events about the game, on any thread.</summary>
public interface IAnalyticsSink
{
    /// <summary>What the service calls this device; empty until it knows.</summary>
    string DeviceId => "";

    /// <summary>False when it cannot work on this device.</summary>
    Task<bool> Start() => Task.FromResult(true);

    void Log(string aName, IReadOnlyList<(string Key, object Value)> aParameters);

    /// <summary>A fact that holds for all later events.</summary>
    void SetUserProperty(string aKey, string aValue) => Log("userProperty", [(aKey, aValue)]);
}
