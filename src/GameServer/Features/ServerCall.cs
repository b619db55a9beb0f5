using Google.Protobuf;

namespace Tern.GameServer;

/// <summary>One request of one account.</summary>
/// <param name="World">All that accounts share.</param>
/// <param name="Account">Whose host is entered.</param>
/// <param name="Path">At the server.</param>
/// <param name="Body">The request.</param>
public sealed record ServerCall(World World, Account Account, string Path, ByteString Body)
{
    /// <summary>The number by which others know the account; keys in messages are "a" and this.</summary>
    public long AccountId => Account.Id;

    /// <summary>
    /// The world has done it before, and lost it with all that came after its last copy. It was right then, though what it refers to may
    /// be missing still: others are yet to come back.
    /// </summary>
    public bool IsAgain { get; init; }

    /// <summary>What the command needs to be done in the same way once more; the game keeps it.</summary>
    public ByteString Note { get; set; } = ByteString.Empty;

    public SPlayer Player => SPlayer.Inst;

    /// <summary>
    /// Changes another account in the same step, as a gift does: its player and models are those of the current host meanwhile.
    /// False when there is no such account.
    /// </summary>
    public bool Reach(long accountId, Action<SPlayer> change)
    {
        if (accountId == AccountId)
        {
            change(Player);
            return true;
        }
        if (World.Accounts.Find(accountId) is not { } other) return false;
        other.Now(() =>
        {
            change(SPlayer.Inst);
            return true;
        });
        World.Accounts.Store(other);
        return true;
    }

    /// <summary>When the player acted, by the server's clock.</summary>
    public long At => STime.ServerNowAt();
}
