namespace tern.Game;

/// <summary>How a list shows one of its players. Of themselves they read what is true now, not what the server knew.</summary>
internal static class SListedPlayer
{
    /// <summary>Who has chosen no name yet is simply "you".</summary>
    public static string Name(bool aIsOwn, string aKnown) =>
        !aIsOwn ? aKnown : SPlayer.Inst.Name.Length > 0 ? SPlayer.Inst.Name : SLocalization.Inst.GetText("racingshow.you");

    public static string? Avatar(bool aIsOwn, string? aKnown) => aIsOwn ? SPlayer.Inst.Avatar : aKnown;
}
