using System.Buffers;
using System.Globalization;
using System.Text;

namespace tern.Game;

/// <summary>
/// The signs with which a name may be written that stands among others. Every language has its own accents and joined letters; nobody
/// needs signs that cannot be seen, that turn the text around them, or that pile up over the next line.
/// </summary>
internal static class SNameSigns
{
    // More than two accents on a letter are in no alphabet. Some scripts write a whole syllable around one, with signs of their own.
    private const int MostAccents = 2, MostMarks = 5;

    // From here on letters are joined and chosen by signs that have no form themselves, and pictures are, too.
    private const int FirstJoined = 0x600;

    private const int Keycap = 0x20E3;

    // Left-to-right and right-to-left marks, embeddings, overrides and isolates.
    private static readonly SearchValues<char> turning = SearchValues.Create("\u061C\u200E\u200F\u202A\u202B\u202C\u202D\u202E\u2066\u2067\u2068\u2069");

    // They are letters and signs by their kind, and leave an empty place.
    private static readonly SearchValues<char> blanks = SearchValues.Create("\u115F\u1160\u2800\u3164\uFFA0");

    /// <summary>On one line, with something to be seen, and nothing that changes how the text around it is read.</summary>
    public static bool Fit(string text)
    {
        if (text.AsSpan().ContainsAny(turning) || (text.Length > 0 && !CanBeRead(text))) return false;
        var (before, marks, accents) = (default(Rune), 0, 0);
        Rune[] signs = [.. text.EnumerateRunes()];
        for (var i = 0; i < signs.Length; before = signs[i++])
        {
            var sign = signs[i];
            var kind = Rune.GetUnicodeCategory(sign);
            // Half of a picture stands for nothing.
            if (sign == Rune.ReplacementChar || kind is UnicodeCategory.Control or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator) return false;
            if (kind == UnicodeCategory.Format || IsChoice(sign.Value))
            {
                var joins = IsChoice(sign.Value) || sign.Value is 0x200C or 0x200D or (>= 0xE0020 and <= 0xE007F);
                var isKeycap = i + 1 < signs.Length && signs[i + 1].Value == Keycap;
                if (!joins || sign == before || (before.Value < FirstJoined && !isKeycap)) return false;
                continue;
            }
            if (kind is not (UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark))
            {
                (marks, accents) = (0, 0);
                continue;
            }
            if (IsAccent(sign.Value)) accents++;
            // On nothing it would stand on the text before the name.
            if (i == 0 || sign == before || ++marks > MostMarks || accents > MostAccents) return false;
        }
        return true;
    }

    /// <summary>One that fits on every letter.</summary>
    private static bool IsAccent(int sign) =>
        sign is (>= 0x300 and <= 0x36F) or (>= 0x1AB0 and <= 0x1AFF) or (>= 0x1DC0 and <= 0x1DFF) or (>= 0x20D0 and <= 0x20FF) or (>= 0xFE20 and <= 0xFE2F);

    /// <summary>It chooses another form of the sign before it.</summary>
    private static bool IsChoice(int sign) => sign is 0x34F or (>= 0x180B and <= 0x180F) or (>= 0xFE00 and <= 0xFE0F) or (>= 0xE0100 and <= 0xE01EF);

    /// <summary>Shows something on the screen: a letter or digit, where it has any.</summary>
    public static bool CanBeRead(string text)
    {
        var seen = text.EnumerateRunes().Where(IsSeen).ToLookup(Rune.IsLetterOrDigit);
        return seen[seen.Contains(true)].Any(SLetters.Current.Draw);
    }

    private static bool IsSeen(Rune sign) =>
        Rune.GetUnicodeCategory(sign) is not (UnicodeCategory.Format or UnicodeCategory.SpaceSeparator) && !(sign.IsBmp && blanks.Contains((char)sign.Value));
}
