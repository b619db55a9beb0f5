namespace Quill.Common;

/// <summary>A component of which a game has one, on an object that outlives scenes; reset with the others.</summary>
public abstract class SSceneSingleton<T> : SBaseSceneSingleton<T> where T : SSceneSingleton<T>, new()
{
    private protected sealed override void Join() => SSingletonManager.Add(this);

    private protected sealed override void Leave() => SSingletonManager.Remove(this);
}
