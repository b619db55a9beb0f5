using System.Buffers.Binary;
using static StbTrueTypeSharp.StbTrueType;

namespace Tern.Engine;

/// <summary>The outlines and measures of one font file. Measures are factors of the text size.</summary>
public sealed unsafe class FontFace
{
    private const uint TrueTag = 0x74727565;
    private const uint OpenTag = 0x4F54544F;

    private readonly stbtt_fontinfo info;
    private readonly float perUnit;
    private readonly Dictionary<int, float> advances = [];
    private readonly Lazy<FontFace?> fallback;

    /// <param name="file">A TrueType font.</param>
    /// <param name="fallback">Finds the face with the letters that this one lacks, once there is such a letter.</param>
    /// <param name="size">Makes the letters as large as those of the face that they stand in for.</param>
    public FontFace(byte[] file, Func<FontFace?>? fallback = null, float size = 1)
    {
        info = (IsWhole(file) ? CreateFont(file, 0) : null) ?? throw new InvalidDataException("This is no font.");
        this.fallback = new(fallback ?? (static () => null));
        perUnit = stbtt_ScaleForMappingEmToPixels(info, 1) * size;
        int ascent, descent, gap;
        stbtt_GetFontVMetrics(info, &ascent, &descent, &gap);
        Ascent = ascent * perUnit;
        Descent = -descent * perUnit;
        for (var digit = '0'; digit <= '9'; digit++) DigitWidth = MathF.Max(DigitWidth, Advance(Glyph(digit)));
    }

    public FontFace? Fallback => fallback.Value;

    public float Ascent { get; }

    public float Descent { get; }

    public float DigitWidth { get; }

    /// <summary>The glyph of a character; 0, the empty box, when the face lacks it.</summary>
    public int Glyph(int character) => stbtt_FindGlyphIndex(info, character);

    public float Advance(int glyph)
    {
        if (advances.TryGetValue(glyph, out var width)) return width;
        int advance, bearing;
        stbtt_GetGlyphHMetrics(info, glyph, &advance, &bearing);
        return advances[glyph] = advance * perUnit;
    }

    public float Kerning(int left, int right) => stbtt_GetGlyphKernAdvance(info, left, right) * perUnit;

    /// <summary>
    /// Draws a glyph as coverage from 0 to 255, the pen standing <paramref name="shift"/> pixels right of a whole one.
    /// None without ink.
    /// </summary>
    internal GlyphImage? Render(int glyph, float pixels, float shift)
    {
        int width, height, left, top;
        var scale = pixels * perUnit;
        var drawn = stbtt_GetGlyphBitmapSubpixel(info, scale, scale, shift, 0, glyph, &width, &height, &left, &top);
        if (drawn == null) return null;
        var coverage = new ReadOnlySpan<byte>(drawn, width * height).ToArray();
        stbtt_FreeBitmap(drawn, null);
        return coverage.Length == 0 ? null : new GlyphImage(coverage, width, height, left, top);
    }

    /// <summary>Reading follows the offsets in the file without looking: those that lead out of it must not be followed.</summary>
    private static bool IsWhole(ReadOnlySpan<byte> file)
    {
        if (file.Length < 12 || BinaryPrimitives.ReadUInt32BigEndian(file) is not (0x00010000 or TrueTag or OpenTag)) return false;
        var tables = BinaryPrimitives.ReadUInt16BigEndian(file[4..]);
        if (file.Length < 12 + tables * 16) return false;
        for (var i = 0; i < tables; i++)
        {
            var entry = file[(12 + i * 16)..];
            if ((long)BinaryPrimitives.ReadUInt32BigEndian(entry[8..]) + BinaryPrimitives.ReadUInt32BigEndian(entry[12..]) > file.Length) return false;
        }
        return true;
    }
}
