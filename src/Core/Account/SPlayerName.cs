using System.Text;
using System.Text.RegularExpressions;

namespace tern.Game;

/// <summary>Which names players may have. Everybody else sees them.</summary>
public static partial class SPlayerName
{
    public const int MaxLength = 16;

    /// <summary>Neither blank nor too long nor rude, without blanks around it, and not what somebody without a name is called.</summary>
    public static bool IsAllowed(string aName) =>
        aName.Length is > 0 and <= MaxLength && aName == aName.Trim() && SIllegalWordDetection.Verify(aName)
        && !LooksLikeNumber.IsMatch(aName.Normalize(NormalizationForm.FormKC));

    /// <summary>What others read. Who has no name that can be read goes by the number that their own settings show.</summary>
    public static string ToOthers(string aName, long aAccountId) => SNameSigns.CanBeRead(aName) ? aName : $"ID:{aAccountId}";

    /// <summary>What the player reads: nothing, where a name of before can't be drawn.</summary>
    public static string ToSelf(string aName) => SNameSigns.CanBeRead(aName) ? aName : "";

    // As it is read: other alphabets have the same letters.
    [GeneratedRegex(@"^[IiІіΙιӀl1|]\s*[DdԀԁ]\s*[:∶꞉׃]\s*\d+$", RegexOptions.CultureInvariant)]
    private static partial Regex LooksLikeNumber { get; }
}
