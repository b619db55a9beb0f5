namespace tern.Game;

// Which picture shows whom or what, and how names and places are written.
public sealed partial class SViewCtl
{
    private const int DefaultAvatar = 1004;
    private const int FirstAvatar = 1000;
    private const int FirstFlag = 4001;

    /// <summary>Ids below 100 count from the first avatar. One that does not exist looks like a common one.</summary>
    public static string GetHeadImageById(int aAvatarId)
    {
        var id = aAvatarId is >= 0 and < 100 ? FirstAvatar + aAvatarId : aAvatarId;
        return $"ui/images/avatars/avatar_{(SGameConfig.Inst.FindAvatar(id) == null ? DefaultAvatar : id)}";
    }

    public static string GetHeadImageByUid(string? aAvatarUid) =>
        GetHeadImageById(string.IsNullOrEmpty(aAvatarUid) ? -1 : SGameConfig.AvatarUid2Id(aAvatarUid));

    /// <summary>One that does not exist looks like the first.</summary>
    public static string GetUnionFlag(int aUid)
    {
        var flags = SGameConfig.Inst;
        return $"ui/images/flags/{(flags.FindFlag(aUid) ?? flags.FindFlag(FirstFlag))?.icon}";
    }

    public static string GetRankingImage(int aRankingIndex) => "ui/images/icons/icon_avatar_rank_" + aRankingIndex switch
    {
        1 => "gold",
        2 => "silver",
        3 => "bronze",
        _ => "medal",
    };

    /// <summary>The pack that a place of the streak cup wins; the last two count the other way round.</summary>
    public static string GetWinStreakRankingImage(int aRankingIndex) =>
        $"ui/images/icons/icon_pack_shelldash{aRankingIndex switch { >= 1 and <= 3 => aRankingIndex, >= 4 and <= 10 => 5, _ => 4 }}";

    public static string GetStarRankingImage(int aRankingIndex) => $"ui/images/icons/icon_pack_star{(aRankingIndex is >= 1 and <= 3 ? aRankingIndex : 4)}";

    /// <summary>How the number on the medal of a place is written.</summary>
    public static TextStyle GetRankingColor(int aRankingIndex) => UiPackages.Current.Styles.Text(aRankingIndex switch
    {
        1 => "rank.first",
        2 => "rank.second",
        3 => "rank.third",
        _ => "rank",
    });

    /// <summary>Writes a player's name; one who has earned it stands there in waves and all colours.</summary>
    public static void SetTextAutoColorName(UiText aLabel, string aText, bool aColor)
    {
        aLabel.Rich = aColor;
        // A name is no place for tags.
        aLabel.Text = aColor ? $"<wave a=0.2 f=1.5><rainb>{aText.Replace('<', '‹')}</rainb></wave>" : aText;
    }
}
