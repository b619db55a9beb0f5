namespace tern.Game;

/// <summary>An account of the platform, as it vouches for the player.</summary>
public sealed record PlatformAccount(string Uid, string Token, string Name, string Uri = "", string Email = "", string AuthCode = "");

/// <summary>Accounts of the platform that a game account can be bound to.</summary>
public interface IPlatformSignIn
{
    void Init();

    void SignOut();

    /// <summary>Asks the player which account to use; none when the player takes none.</summary>
    Task<PlatformAccount?> Authenticate();
}
