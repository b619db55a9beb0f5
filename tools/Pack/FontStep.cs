/*
 * Copies the fonts folder through CopyStep, then writes one text with each Unicode character for
 * which at least one of the .ttf files has a glyph.
 */
using System.Text;
using tern.Game;
using static StbTrueTypeSharp.StbTrueType;

namespace Tern.Pack;

/// <summary>Ships the fonts with the list of the letters that they draw, by which names are judged.</summary>
public sealed class FontStep : IPackStep
{
    private const int LastLetter = 0x10FFFF;

    public string Name => "fonts";

    public IReadOnlyList<string> Sources => ["fonts"];

    public void Run(PackContext context)
    {
        new CopyStep("fonts").Run(context);
        var fonts = Directory.GetFiles(context.Source("fonts"), "*.ttf")
            .Select(static path => CreateFont(File.ReadAllBytes(path), 0) ?? throw new InvalidDataException($"{Path.GetFileName(path)} is no font")).ToList();
        var letters = new StringBuilder();
        // Rune.IsValid passes over the surrogates, for which new Rune would throw; glyph index 0
        // means that the font lacks the letter.
        for (var letter = 0; letter <= LastLetter; letter++)
            if (Rune.IsValid(letter) && fonts.Any(font => stbtt_FindGlyphIndex(font, letter) > 0)) letters.Append(new Rune(letter));
        File.WriteAllText(context.Target(SLetters.FileName), letters.ToString());
    }
}
