using static StbTrueTypeSharp.StbTrueType;

namespace Tern.Engine;

/// <summary>The outlines and measures of one font file. Measures are factors of the text size.</summary>
public sealed unsafe class FontFace
{
    private readonly stbtt_fontinfo info;
    private readonly float perUnit;
    private readonly Dictionary<int, float> advances = [];

    public FontFace(byte[] file, FontFace? fallback = null)
    {
        info = CreateFont(file, 0) ?? throw new InvalidDataException("This is no font.");
        Fallback = fallback;
        perUnit = stbtt_ScaleForMappingEmToPixels(info, 1);
        int ascent, descent, gap;
        stbtt_GetFontVMetrics(info, &ascent, &descent, &gap);
        Ascent = ascent * perUnit;
        Descent = -descent * perUnit;
        for (var digit = '0'; digit <= '9'; digit++) DigitWidth = MathF.Max(DigitWidth, Advance(Glyph(digit)));
    }

    /// <summary>Asked for the letters that this face lacks.</summary>
    public FontFace? Fallback { get; }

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
    /// Draws a glyph as coverage from 0 to 255, grown by an outline. The place is that of the bitmap's corner from the
    /// pen on the base line. Null for a glyph without ink.
    /// </summary>
    internal byte[]? Render(int glyph, float pixels, float outline, out int width, out int height, out int left, out int top)
    {
        int w = 0, h = 0, x = 0, y = 0;
        var scale = pixels * perUnit;
        if (outline <= 0)
        {
            var drawn = stbtt_GetGlyphBitmap(info, scale, scale, glyph, &w, &h, &x, &y);
            (width, height, left, top) = (w, h, x, y);
            return Take(drawn, w * h);
        }
        // From the distance to the letter's edge: round, even and smooth at every width.
        var padding = (int)MathF.Ceiling(outline) + 2;
        var perPixel = 120f / (outline + 2);
        var field = stbtt_GetGlyphSDF(info, scale, glyph, padding, 128, perPixel, &w, &h, &x, &y);
        (width, height, left, top) = (w, h, x, y);
        var coverage = Take(field, w * h);
        if (coverage == null) return null;
        for (var i = 0; i < coverage.Length; i++)
        {
            var inside = (coverage[i] - 128) / perPixel + outline + 0.5f;
            coverage[i] = (byte)(Math.Clamp(inside, 0, 1) * 255);
        }
        return coverage;
    }

    private static byte[]? Take(byte* drawn, int length)
    {
        if (drawn == null) return null;
        var bytes = length > 0 ? new ReadOnlySpan<byte>(drawn, length).ToArray() : null;
        stbtt_FreeBitmap(drawn, null);
        return bytes;
    }
}
