namespace tern.Game;

// Pictures by what they stand for, and how durations are written.
public sealed partial class SViewCtl
{
    private const int DefaultAvatar = 1004;
    private const int FirstAvatar = 1000;
    private const int FirstFlag = 4001;
    private const int HoursOfDay = 24;

    /// <summary>The picture of a reward; empty when it has none.</summary>
    public static string GetImagePath(SReward aReward) => SCache.Inst.GetRewardIconPath(aReward);

    /// <summary>Ids below 100 count from the first avatar.</summary>
    public static string GetHeadImageById(int aAvatarId) =>
        $"ui/images/avatars/avatar_{(aAvatarId < 0 ? DefaultAvatar : aAvatarId < 100 ? FirstAvatar + aAvatarId : aAvatarId)}";

    public static string GetHeadImageByUid(string? aAvatarUid) =>
        GetHeadImageById(string.IsNullOrEmpty(aAvatarUid) ? -1 : SGameConfig.AvatarUid2Id(aAvatarUid));

    /// <summary>Fails for a flag that is not configured.</summary>
    public static string GetUnionFlag(int aUid) =>
        SGameConfig.Inst.FindFlag(Math.Max(aUid, FirstFlag)) is { } flag
            ? $"ui/images/flags/{flag.icon}"
            : throw new InvalidDataException($"There is no flag {aUid}.");

    public static string GetRankingImage(int aRankingIndex) => "ui/images/icons/icon_avatar_rank_" + aRankingIndex switch
    {
        1 => "gold",
        2 => "silver",
        3 => "bronze",
        _ => "medal",
    };

    // The streak cup counts its last two packs the other way round.
    public static string GetWinStreakRankingImage(int aRankingIndex) =>
        $"ui/images/icons/icon_pack_shelldash{aRankingIndex switch { >= 1 and <= 3 => aRankingIndex, >= 4 and <= 10 => 5, _ => 4 }}";

    public static string GetStarRankingImage(int aRankingIndex) =>
        $"ui/images/icons/icon_pack_star{(aRankingIndex is >= 1 and <= 3 ? aRankingIndex : 4)}";

    /// <summary>How the number on the medal of a place is written.</summary>
    public static TextStyle GetRankingColor(int aRankingIndex) => UiPackages.Current.Styles.Text(aRankingIndex switch
    {
        1 => "rank.first",
        2 => "rank.second",
        3 => "rank.third",
        _ => "rank",
    });

    /// <summary>"1h 02m 05s"; what is zero is left out.</summary>
    public static string GetFormatTime(int aTime)
    {
        var (hours, minutes, seconds) = Split(aTime);
        var parts = new List<string>();
        if (hours > 0) parts.Add($"{hours}h");
        if (minutes > 0) parts.Add(hours > 0 ? $"{minutes:D2}m" : $"{minutes}m");
        if (seconds > 0) parts.Add(hours > 0 ? $"{seconds:D2}s" : $"{seconds}s");
        return string.Join(' ', parts);
    }

    /// <summary>"01:05", from an hour on "01:00:00".</summary>
    public static string GetFormatCountDown(int aTime)
    {
        var (hours, minutes, seconds) = Split(aTime);
        return hours > 0 ? $"{hours:D2}:{minutes:D2}:{seconds:D2}" : $"{minutes:D2}:{seconds:D2}";
    }

    /// <summary>The two largest units: "1d 1h", "1h 1m", "00:59".</summary>
    public static string GetFormatBuffTime(int aTime)
    {
        var (hours, minutes, seconds) = Split(aTime);
        return hours >= HoursOfDay ? $"{hours / HoursOfDay}d {hours % HoursOfDay}h"
            : hours > 0 ? $"{hours}h {minutes}m"
            : $"{minutes:D2}:{seconds:D2}";
    }

    /// <summary>Writes a player's name; one who has earned it stands there in waves and all colours.</summary>
    public static void SetTextAutoColorName(UiText aLabel, string aText, bool aColor)
    {
        aLabel.Rich = aColor;
        // A name is no place for tags.
        aLabel.Text = aColor ? $"<wave a=0.2 f=1.5><rainb>{aText.Replace('<', '‹')}</rainb></wave>" : aText;
    }

    /// <summary>Whether a typed name holds no bad word.</summary>
    public static bool InputStrIsOK(string aStr) => SIllegalWordDetection.Verify(aStr);

    /// <summary>Before an item of the level acts.</summary>
    public static void GameItemBeforeUseHook() => SEffSound.Inst.Play(EEffSoundId.GameItemUse);

    private static (int Hours, int Minutes, int Seconds) Split(int time)
    {
        time = Math.Max(time, 0);
        return (time / 3600, time / 60 % 60, time % 60);
    }
}
