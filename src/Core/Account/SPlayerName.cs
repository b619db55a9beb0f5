namespace tern.Game;

/// <summary>Which names players may have. Everybody else sees them.</summary>
public static class SPlayerName
{
    public const int MaxLength = 16;

    /// <summary>Neither blank nor too long nor rude, and without blanks around it.</summary>
    public static bool IsAllowed(string aName) =>
        aName.Length is > 0 and <= MaxLength && aName == aName.Trim() && SIllegalWordDetection.Verify(aName);

    /// <summary>What others read. Who has chosen no name goes by the number that their own settings show.</summary>
    public static string ToOthers(string aName, long aAccountId) => aName.Length > 0 ? aName : $"ID:{aAccountId}";
}
