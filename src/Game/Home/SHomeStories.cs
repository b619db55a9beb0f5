/*
 * Turns the type of a story, such as "ClearR1", into the keys of its texts and the head that tells
 * each. The table heads decides which stories exist, and the length of each entry is the number of
 * its texts. Find takes the type apart with the pattern in Type and builds the keys from its
 * moment, room and place; SHomeStory then fetches the words and shows them page by page.
 */
using System.Text.RegularExpressions;

namespace tern.Game;

/// <summary>The stories of the house: who tells each of their texts, and how the texts are called.</summary>
internal static partial class SHomeStories
{
    /// <summary>The heads of the teller, in the order of the pages of her panel.</summary>
    public enum EHead
    {
        /// <summary>
        /// SHomeStory uses the number of a head as the page of the panel's m_state, so a new head
        /// must stand where its page does.
        /// </summary>
        Kind,
        Touched,
        Overjoyed,
        Startled,
    }

    /// <summary>
    /// Each type must fit the pattern of Type, and each head in an entry needs a text whose key
    /// ends in its position, counted from 1.
    /// </summary>
    private static readonly Dictionary<string, EHead[]> heads = new()
    {
        ["FirstR1"] = [EHead.Overjoyed, EHead.Startled],
        ["ClearR1"] = [EHead.Overjoyed],
        ["FinishR1P1"] = [EHead.Kind, EHead.Startled],
        ["FinishR1P2"] = [EHead.Overjoyed, EHead.Startled],
        ["FinishR1P3"] = [EHead.Kind],
        ["FinishR1P4"] = [EHead.Touched],
        ["FinishR1P5"] = [EHead.Overjoyed],
        ["FinishR1P6"] = [EHead.Touched, EHead.Kind],
        ["FinishR1P7"] = [EHead.Startled],
        ["FinishR1"] = [EHead.Overjoyed],
        ["FirstR2"] = [EHead.Startled],
        ["ClearR2"] = [EHead.Overjoyed],
        ["FinishR2P1"] = [EHead.Touched],
        ["FinishR2P3"] = [EHead.Kind, EHead.Touched],
        ["FinishR2P5"] = [EHead.Kind],
        ["FinishR2P7"] = [EHead.Kind],
        ["FirstR3"] = [EHead.Kind],
        ["ClearR3"] = [EHead.Overjoyed, EHead.Startled],
        ["FinishR3P1"] = [EHead.Overjoyed],
        ["FinishR3P4"] = [EHead.Overjoyed],
        ["FinishR3P7"] = [EHead.Touched],
        ["FirstR4"] = [EHead.Startled],
        ["ClearR4"] = [EHead.Kind],
        ["FinishR4P1"] = [EHead.Kind],
        ["FinishR4P2"] = [EHead.Touched],
        ["FinishR4P4"] = [EHead.Kind],
        ["FinishR4P5"] = [EHead.Kind],
        ["FinishR4P7"] = [EHead.Touched],
        ["FinishR4"] = [EHead.Overjoyed],
        ["FirstR5"] = [EHead.Startled],
        ["ClearR5"] = [EHead.Overjoyed, EHead.Startled],
        ["FinishR5P2"] = [EHead.Kind],
        ["FinishR5P3"] = [EHead.Kind],
        ["FinishR5P6"] = [EHead.Touched],
        ["FinishR5P7"] = [EHead.Kind],
        ["FinishR5"] = [EHead.Overjoyed],
        ["FirstR6"] = [EHead.Startled],
        ["ClearR6"] = [EHead.Touched, EHead.Overjoyed],
        ["FinishR6P1"] = [EHead.Kind],
        ["FinishR6P2"] = [EHead.Kind],
        ["FinishR6P4"] = [EHead.Touched],
        ["FinishR6P5"] = [EHead.Kind],
        ["FinishR6P6"] = [EHead.Kind],
        ["FinishR6"] = [EHead.Touched],
    };

    public static IEnumerable<string> Types => heads.Keys;

    /// <summary>The texts of a story with the head that tells each; empty when there is none of that type.</summary>
    public static (string Key, EHead Head)[] Find(string aType)
    {
        // A type without an entry, such as "FinishR2", gives an empty array, and SHomeStory.Begin
        // then returns false.
        if (!heads.TryGetValue(aType, out var told)) return [];
        var parts = Type().Match(aType);
        var start = $"homedecoration.r{parts.Groups["room"].Value}.";
        var place = parts.Groups["place"].Value;
        // The end of a whole room has one text without a number: "FinishR1" gives
        // "homedecoration.r1.finish". Only the first head is used here.
        if (place.Length == 0 && parts.Groups["moment"].Value == "Finish") return [(start + "finish", told[0])];
        // "FirstR1" leads to "homedecoration.r1.star.1" and ".2", "ClearR1" to
        // "homedecoration.r1.p0.1", and "FinishR1P6" to "homedecoration.r1.p6.1" with Kind's
        // predecessor Touched, then ".2" with Kind.
        start += parts.Groups["moment"].Value switch { "First" => "star", "Clear" => "p0", _ => "p" + place };
        return [.. told.Select((head, index) => ($"{start}.{index + 1}", head))];
    }

    /// <summary>
    /// Room and place are one digit each. Without a match the groups are empty, and the keys would
    /// carry no room number.
    /// </summary>
    [GeneratedRegex("^(?<moment>First|Clear|Finish)R(?<room>[0-9])(P(?<place>[0-9]))?$")]
    private static partial Regex Type();
}
