using System.Collections;

namespace tern.Game;

/// <summary>
/// Finds the words of a list in a text, also when signs stand between their letters. Tables with one entry for each
/// character rule out nearly every place of a text before the set of words is asked.
/// </summary>
public sealed class SWordFilter
{
    /// <summary>Characters that are overlooked inside a word.</summary>
    public const string SkipList =
        " \t\r\n~!@#$%^&*()_+-=【】、{}|;':\"，。、《》？" +
        "αβγδεζηθικλμνξοπρστυφχψωΑΒΓΔΕΖΗΘΙΚΛΜΝΞΟΠΡΣΤΥΦΧΨΩ" +
        "。，、；：？！…—·ˉ¨‘’“”々～‖∶＂＇｀｜〃〔〕〈〉《》「」『』．〖〗【】（）［］｛｝" +
        "ⅠⅡⅢⅣⅤⅥⅦⅧⅨⅩⅪⅫ" +
        "⒈⒉⒊⒋⒌⒍⒎⒏⒐⒑⒒⒓⒔⒕⒖⒗⒘⒙⒚⒛㈠㈡㈢㈣㈤㈥㈦㈧㈨㈩①②③④⑤⑥⑦⑧⑨⑩⑴⑵⑶⑷⑸⑹⑺⑻⑼⑽⑾⑿⒀⒁⒂⒃⒄⒅⒆⒇" +
        "≈≡≠＝≤≥＜＞≮≯∷±＋－×÷／∫∮∝∞∧∨∑∏∪∩∈∵∴⊥∥∠⌒⊙≌∽√§№☆★○●◎◇◆□℃‰€■△▲※→←↑↓〓¤°＃＆＠＼︿＿￣―♂♀" +
        "┌┍┎┐┑┒┓─┄┈├┝┞┟┠┡┢┣│┆┊┬┭┮┯┰┱┲┳┼┽┾┿╀╁╂╃└┕┖┗┘┙┚┛━┅┉┤┥┦┧┨┩┪┫┃┇┋┴┵┶┷┸┹┺┻╋╊╉╈╇╆╅╄";

    private static readonly BitArray SkipBitArray = Mark(SkipList);

    private readonly HashSet<string>.AlternateLookup<ReadOnlySpan<char>> lookup;

    // Bit k: the character stands at place k of some word, bit 7 at place 7 or later.
    private readonly byte[] fastCheck = new byte[char.MaxValue + 1];

    // Bit k: some word of k + 1 letters begins with the character, bit 7 for 8 letters or more.
    private readonly byte[] fastLength = new byte[char.MaxValue + 1];

    // The longest word that begins with the character, at most 8.
    private readonly byte[] startCache = new byte[char.MaxValue + 1];

    private readonly BitArray endCache = new(char.MaxValue + 1);

    public SWordFilter(IEnumerable<string> aWords)
    {
        Words = [.. aWords.Where(word => word.Length > 0).Select(SIllegalWordDetection.OriginalToLower)];
        lookup = Words.GetAlternateLookup<ReadOnlySpan<char>>();
        foreach (var word in Words)
        {
            for (var place = 0; place < word.Length; place++)
                fastCheck[word[place]] |= (byte)(1 << Math.Min(place, 7));
            var length = Math.Min(word.Length, 8);
            fastLength[word[0]] |= (byte)(1 << (length - 1));
            startCache[word[0]] = Math.Max(startCache[word[0]], (byte)length);
            endCache[word[^1]] = true;
        }
    }

    public HashSet<string> Words { get; }

    /// <summary>Every word found: where it begins, and how many characters it spans with the signs inside it.</summary>
    public Dictionary<int, int> Find(string aText)
    {
        var found = new Dictionary<int, int>();
        if (string.IsNullOrEmpty(aText) || Words.Count == 0)
            return found;
        var text = SIllegalWordDetection.EnsuranceLower(aText) ? aText.ToLowerInvariant() : aText;
        var candidate = new char[text.Length];
        for (var start = 0; start < text.Length; start++)
        {
            var first = text[start];
            if ((fastCheck[first] & 1) == 0)
                continue;
            if ((fastLength[first] & 1) != 0)
                found[start] = 1;

            candidate[0] = first;
            var length = 1;
            for (var i = start + 1; i < text.Length; i++)
            {
                var letter = text[i];
                if (SkipBitArray[letter])
                    continue;
                if (fastCheck[letter] >> Math.Min(length, 7) == 0)
                    break;
                candidate[length++] = letter;
                if (fastLength[first] >> Math.Min(length - 2, 7) != 0 && endCache[letter])
                {
                    if (!lookup.Contains(candidate.AsSpan(0, length)))
                        continue;
                    found[start] = i - start + 1;
                    start = i;
                    break;
                }
                if (startCache[first] < length - 1)
                    break;
            }
        }
        return found;
    }

    /// <summary>The text with every word found hidden behind the first character of the mask.</summary>
    public string Mask(string aText, string aMask)
    {
        var found = Find(aText);
        if (found.Count == 0 || aMask.Length == 0)
            return aText;
        var letters = aText.ToCharArray();
        foreach (var (start, length) in found)
            Array.Fill(letters, aMask[0], start, length);
        return new string(letters);
    }

    private static BitArray Mark(string characters)
    {
        var marks = new BitArray(char.MaxValue + 1);
        foreach (var character in characters)
            marks[character] = true;
        return marks;
    }
}
