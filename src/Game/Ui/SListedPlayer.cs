namespace tern.Game;

/// <summary>How a list shows one of its players. Of themselves they read what is true now, not what the server knew.</summary>
internal static class SListedPlayer
{
    /// <summary>Who has no name to be read is simply "you".</summary>
    public static string Name(bool aIsOwn, string aKnown) =>
        !aIsOwn ? aKnown : SPlayerName.ToSelf(SPlayer.Inst.Name) is { Length: > 0 } name ? name : SLocalization.Inst.GetText("racingshow.you");

    public static string? Avatar(bool aIsOwn, string? aKnown) => aIsOwn ? SPlayer.Inst.Avatar : aKnown;
}
