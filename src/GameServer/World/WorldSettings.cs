namespace Tern.GameServer;

/// <summary>What a world is made of.</summary>
public sealed record WorldSettings
{
    /// <summary>The packed content of the game, and where the world keeps everything.</summary>
    public required SFolders Folders { get; init; }

    /// <summary>Signs the first handshake of every device.</summary>
    public required string AppSecret { get; init; }

    public SupportSettings Support { get; init; } = new("", "", "");

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    public SHostLog Log { get; init; } = SHostLog.None;

    /// <summary>Accounts that may become testers, by setting their name to <see cref="TesterWord"/>.</summary>
    public IReadOnlySet<long> Testers { get; init; } = new HashSet<long>();

    public string TesterWord { get; init; } = "#tester";

    /// <summary>
    /// Tells of the player on this very device, for the world that comes with a game. It has no other, so it believes what the
    /// device says. None where the games of several people play.
    /// </summary>
    public Func<LocalPlayer?>? LocalPlayer { get; init; }

    /// <summary>
    /// Takes receipts of the store that comes with the game. Nobody pays there, and every game can make one: with it all packs
    /// are free to whoever wants them. Without it nothing is sold for money.
    /// </summary>
    public bool AcceptsSimulatedReceipts { get; init; } = true;

    /// <summary>
    /// Among strangers a device that has lost its session gets no account by its install id, which proves nothing, and the
    /// server keeps to its own figures.
    /// </summary>
    public bool IsShared => LocalPlayer == null;
}
