namespace tern.Game;

/// <summary>How much of a reward, as it stands beside its picture.</summary>
internal static class SAmount
{
    /// <param name="aReward">A buff tells for how long.</param>
    /// <param name="aSign">Before any other number, as in "x3".</param>
    public static string Of(SReward aReward, string aSign = "") =>
        aReward.IsBuff ? SViewCtl.GetFormatTime(aReward.Amount) : $"{aSign}{aReward.Amount}";
}
