namespace tern.Game;

/// <summary>The words that no name of a player or union may hold.</summary>
public static class SIllegalWordDetection
{
    private static readonly SPerHost<Holder> current = new(_ => new());

    /// <summary>Loads the game's list, and words of the caller's. Words loaded before stay.</summary>
    public static void Init(IEnumerable<string>? aBadWords = null)
    {
        var listed = SLocalization.Inst.FindText("BadWords")?.Split('|') ?? [];
        current.Current.Filter = new SWordFilter([.. current.Current.Filter.Words, .. listed, .. aBadWords ?? []]);
    }

    /// <summary>True for a text without any of the words, and written so that it can stand among others.</summary>
    public static bool Verify(string aText) => SNameSigns.Fit(aText) && FindBadWords(aText).Count == 0;

    /// <summary>Where each word found begins, and how many characters it spans.</summary>
    public static Dictionary<int, int> FindBadWords(string aText) => current.Current.Filter.Find(aText);

    public static string Filter(string aText, string aMask) => current.Current.Filter.Mask(aText, aMask);

    /// <summary>Turns A to Z into small letters and leaves all others.</summary>
    public static string OriginalToLower(string aText) =>
        string.Create(aText.Length, aText, static (to, from) =>
        {
            for (var i = 0; i < to.Length; i++)
                to[i] = char.IsAsciiLetterUpper(from[i]) ? (char)(from[i] | 0x20) : from[i];
        });

    public static bool EnsuranceLower(string aText) => aText.AsSpan().ContainsAnyInRange('A', 'Z');

    private sealed class Holder
    {
        public SWordFilter Filter { get; set; } = new([]);
    }
}
