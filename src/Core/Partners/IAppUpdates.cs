namespace tern.Game;

/// <summary>What the store says about newer versions of the game.</summary>
/// <param name="Availability">2 when there is one.</param>
/// <param name="Priority">5 for an update that cannot wait.</param>
/// <param name="AllowsImmediate">The player waits for it.</param>
/// <param name="AllowsFlexible">It loads while the player plays.</param>
public sealed record AppUpdate(int Availability, int Priority, bool AllowsImmediate, bool AllowsFlexible);

/// <summary>Brings newer versions of the game.</summary>
public interface IAppUpdates
{
    /// <summary>None when the store does not know.</summary>
    Task<AppUpdate?> Ask();

    /// <summary>Loads the update; an immediate one is also installed.</summary>
    Task Load(AppUpdate aUpdate, bool aImmediate);

    /// <summary>Installs what has been loaded, and starts the game again.</summary>
    Task<string> Complete();
}
