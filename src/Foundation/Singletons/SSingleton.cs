namespace Quill.Common;

/// <summary>A service of which a game has one, made on first use and reset with the others.</summary>
public abstract class SSingleton<T> : SBaseSingleton<T> where T : SSingleton<T>, new()
{
    private protected sealed override void Join() => SSingletonManager.Add(this);

    private protected sealed override void Leave() => SSingletonManager.Remove(this);
}
