using System.Collections;
using System.Text;

namespace tern.Game;

/// <summary>
/// The letters that the game's fonts can draw. A game server has no fonts, and reads the same list: it is packed with them.
/// </summary>
public sealed class SLetters : IHostContent
{
    public const string FileName = "fonts/letters.txt";

    private static readonly SPerHost<SLetters> Hosts = new(static _ => new());

    // None where the fonts are not known: then every name will do.
    private readonly BitArray? drawn;

    private SLetters()
    {
        if (SPkgStorage.Inst.LoadString(FileName) is not { } letters) return;
        drawn = new(0x110000);
        foreach (var letter in letters.EnumerateRunes()) drawn[letter.Value] = true;
    }

    public static SLetters Current => Hosts.Current;

    public bool Draw(Rune letter) => drawn?[letter.Value] ?? true;
}
