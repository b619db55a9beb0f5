namespace Tern.GameServer;

/// <summary>
/// What a feature adds to the server. It lives in the feature's folder here and joins by its line in
/// <see cref="ServerFeatures.All"/>; everything is optional.
/// <para>
/// Every account has a host of its own, and whatever is called here runs inside of it: <c>SPlayer.Inst</c> and the feature's
/// own models (<c>S…Event.Inst</c>) are those of the account, and <c>STime.NowAt()</c> is the moment at which the player
/// acted. The rows of <c>SCommandTable</c> work by themselves: their check, their change, and what their reply brings. So most
/// paths need nothing here.
/// </para>
/// <para>
/// State that <c>PbSave</c> holds is kept and sent by itself, too. All other state of a model goes into its part of
/// <c>PbGameData</c> by <see cref="Save"/>; the model takes it back by its own <c>Setup(PbGameData)</c>, as the game does.
/// </para>
/// </summary>
public interface IServerFeature
{
    /// <summary>Answers with something in them, and checks that only the server can make.</summary>
    IEnumerable<ServerAnswer> Answers => [];

    /// <summary>
    /// Answers a request that doesn't belong to the game's own protocol and has no account, as those of the support chat. None
    /// when the path is not the feature's.
    /// </summary>
    ServerReply? Handle(World world, string path, string query, byte[] body) => null;

    /// <summary>Makes the feature's tables, when the world opens.</summary>
    void Open(World world)
    {
    }

    /// <summary>
    /// What others have done for the account since its last request, as lives that they gave. It comes before this request is
    /// looked at: nobody's request changes another's account.
    /// </summary>
    void CatchUp(ServerCall call)
    {
    }

    /// <summary>
    /// A command is done, and the game keeps its <see cref="ServerCall.Voucher"/>: what that tells of need not be told again.
    /// </summary>
    void Vouch(ServerCall call)
    {
    }

    /// <summary>Writes the account's state, which is stored after each command and sent with each login.</summary>
    void Save(PbGameData data)
    {
    }

    /// <summary>
    /// Adds what the game must be told and the account doesn't keep: configuration, the next window, rivals as they stand.
    /// It goes out with logins and with replies that bring state.
    /// </summary>
    void Tell(ServerCall call, PbGameData data)
    {
    }

    /// <summary>The account goes for good: what others see of it goes, too.</summary>
    void Leave(ServerCall call)
    {
    }
}
