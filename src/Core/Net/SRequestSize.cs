using System.Collections;
using Google.Protobuf;

namespace tern.Game;

/// <summary>Measures a request with all that lies in it: whatever is longer than any game makes it costs those who wait for its answer.</summary>
internal static class SRequestSize
{
    private const int LongestList = 100;

    /// <param name="message">The request.</param>
    /// <param name="longest">Letters of a text, and bytes where there are some. Lists and tables have a length of their own.</param>
    public static bool Fits(IMessage message, int longest) =>
        // Nothing in it is longer than the whole, which is quickly told.
        message.CalculateSize() <= Math.Min(longest, LongestList)
        || message.Descriptor.Fields.InDeclarationOrder().All(field => Fits(field.Accessor.GetValue(message), longest));

    private static bool Fits(object? value, int longest) => value switch
    {
        string text => text.Length <= longest,
        ByteString bytes => bytes.Length <= longest,
        IMessage part => Fits(part, longest),
        IDictionary table => table.Count <= LongestList && Fit(table.Keys, longest) && Fit(table.Values, longest),
        IList list => list.Count <= LongestList && Fit(list, longest),
        _ => true,
    };

    private static bool Fit(IEnumerable values, int longest)
    {
        foreach (var value in values)
            if (!Fits(value, longest)) return false;
        return true;
    }
}
