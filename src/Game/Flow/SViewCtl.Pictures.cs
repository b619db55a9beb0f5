namespace tern.Game;

// Which picture shows whom or what, and how names and places are written.
public sealed partial class SViewCtl
{
    private const int DefaultAvatar = 1004;
    private const int FirstAvatar = 1000;
    private const int FirstFlag = 4001;

    /// <summary>Shows a portrait.</summary>
    public static void LoadHeadImageById(UiImage aImage, int aAvatarId) => aImage.Picture = $"ui/images/avatars/avatar_{PortraitOf(aAvatarId)}.png";

    /// <summary>Shows the portrait of a player.</summary>
    public static void LoadHeadImageByUid(UiImage aImage, string? aAvatarUid) => LoadHeadImageById(aImage, SGameConfig.AvatarUid2Id(aAvatarUid ?? ""));

    /// <summary>The same portrait by its address, for layouts and labels.</summary>
    public static string GetHeadImageByUid(string? aAvatarUid) => $"ui://Base/avatar_{PortraitOf(SGameConfig.AvatarUid2Id(aAvatarUid ?? ""))}";

    /// <summary>The badge of a union. One that does not exist looks like the first.</summary>
    public static Picture GetUnionFlagSprite(int aUid)
    {
        var flags = SGameConfig.Inst;
        return LoadImage($"ui/images/flags/{(flags.FindFlag(aUid) ?? flags.FindFlag(FirstFlag))?.icon}.png");
    }

    public static string GetRankingImage(int aRankingIndex) => $"ui/images/icons/icon_avatar_rank_{aRankingIndex switch
    {
        1 => "gold",
        2 => "silver",
        3 => "bronze",
        _ => "medal",
    }}.png";

    /// <summary>The pack that a place of the streak cup wins; the last two count the other way round.</summary>
    public static string GetWinStreakRankingImage(int aRankingIndex) =>
        $"ui/images/icons/icon_pack_shelldash{aRankingIndex switch { >= 1 and <= 3 => aRankingIndex, >= 4 and <= 10 => 5, _ => 4 }}.png";

    public static string GetStarRankingImage(int aRankingIndex) => $"ui/images/icons/icon_pack_star{(aRankingIndex is >= 1 and <= 3 ? aRankingIndex : 4)}.png";

    /// <summary>How the number on the medal of a place is written.</summary>
    public static TextStyle GetRankingColor(int aRankingIndex) => UiPackages.Current.Styles.Text(aRankingIndex switch
    {
        1 => "rank.first",
        2 => "rank.second",
        3 => "rank.third",
        _ => "rank",
    });

    /// <summary>Ids below 100 count from the first avatar. One that does not exist looks like a common one.</summary>
    private static int PortraitOf(int aAvatarId)
    {
        var id = aAvatarId is >= 0 and < 100 ? FirstAvatar + aAvatarId : aAvatarId;
        return SGameConfig.Inst.FindAvatar(id) == null ? DefaultAvatar : id;
    }

    /// <summary>Writes a player's name; one who has earned it stands there in waves and all colours.</summary>
    public static void SetTextAutoColorName(UiText aLabel, string aText, bool aColor)
    {
        aLabel.Rich = aColor;
        // A name is no place for tags.
        aLabel.Text = aColor ? $"<wave a=0.2 f=1.5><rainb>{aText.Replace('<', '‹')}</rainb></wave>" : aText;
    }
}
