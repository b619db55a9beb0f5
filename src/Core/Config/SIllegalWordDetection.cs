using System.Buffers;
using System.Globalization;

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

    // Left-to-right and right-to-left marks, embeddings, overrides and isolates.
    private static readonly SearchValues<char> turning = SearchValues.Create("\u061C\u200E\u200F\u202A\u202B\u202C\u202D\u202E\u2066\u2067\u2068\u2069");

    // They are letters and signs by their kind, and leave an empty place.
    private static readonly SearchValues<char> blanks = SearchValues.Create("\u115F\u1160\u2800\u3164\uFFA0");

    /// <summary>
    /// True for a text without any of the words, on one line, without signs that would change how the text around it is read, and with
    /// something to be seen.
    /// </summary>
    public static bool Verify(string aText) =>
        !aText.Any(IsBreaking) && !aText.AsSpan().ContainsAny(turning) && (aText.Length == 0 || aText.Any(IsSeen)) && FindBadWords(aText).Count == 0;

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

    private static bool IsBreaking(char letter) =>
        char.GetUnicodeCategory(letter) is UnicodeCategory.Control or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;

    private static bool IsSeen(char letter) =>
        char.GetUnicodeCategory(letter) is not (UnicodeCategory.Format or UnicodeCategory.SpaceSeparator) && !blanks.Contains(letter);

    private sealed class Holder
    {
        public SWordFilter Filter { get; set; } = new([]);
    }
}
