using System.Globalization;

namespace tern.Game;

/// <summary>Keys that carry a number, such as "a1003", "i101" or "b2001".</summary>
public static class SKeyText
{
    /// <summary>The first run of decimal digits, or <paramref name="none"/> when there is none that fits.</summary>
    public static int Number(string? key, int none = -1)
    {
        var text = key.AsSpan();
        var start = text.IndexOfAnyInRange('0', '9');
        if (start < 0)
            return none;
        text = text[start..];
        var end = text.IndexOfAnyExceptInRange('0', '9');
        return int.TryParse(end < 0 ? text : text[..end], NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : none;
    }
}
