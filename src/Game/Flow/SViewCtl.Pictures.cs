namespace tern.Game;

/// <summary>Which picture shows whom or what.</summary>
public static class SPictures
{
    private const int DefaultAvatar = 1004;
    private const int FirstAvatar = 1000;
    private const int FirstFlag = 4001;

    /// <summary>Ids below 100 count from the first avatar. One that does not exist looks like a common one.</summary>
    public static string Avatar(int aAvatarId)
    {
        var id = aAvatarId is >= 0 and < 100 ? FirstAvatar + aAvatarId : aAvatarId;
        return $"ui/images/avatars/avatar_{(SGameConfig.Inst.FindAvatar(id) == null ? DefaultAvatar : id)}";
    }

    /// <summary>One that does not exist looks like the first.</summary>
    public static string Flag(int aUid)
    {
        var flags = SGameConfig.Inst;
        return $"ui/images/flags/{(flags.FindFlag(aUid) ?? flags.FindFlag(FirstFlag))?.icon}";
    }

    public static string Medal(int aPlace) => "ui/images/icons/icon_avatar_rank_" + aPlace switch
    {
        1 => "gold",
        2 => "silver",
        3 => "bronze",
        _ => "medal",
    };

    /// <summary>The pack that a place of the streak cup wins; the last two count the other way round.</summary>
    public static string StreakPack(int aPlace) =>
        $"ui/images/icons/icon_pack_shelldash{aPlace switch { >= 1 and <= 3 => aPlace, >= 4 and <= 10 => 5, _ => 4 }}";

    public static string StarPack(int aPlace) => $"ui/images/icons/icon_pack_star{(aPlace is >= 1 and <= 3 ? aPlace : 4)}";

    /// <summary>How the number on the medal of a place is written.</summary>
    public static TextStyle PlaceStyle(int aPlace) => UiPackages.Current.Styles.Text(aPlace switch
    {
        1 => "rank.first",
        2 => "rank.second",
        3 => "rank.third",
        _ => "rank",
    });

    /// <summary>Writes a player's name; one who has earned it stands there in waves and all colours.</summary>
    public static void WriteName(UiText aLabel, string aText, bool aColor)
    {
        aLabel.Rich = aColor;
        // A name is no place for tags.
        aLabel.Text = aColor ? $"<wave a=0.2 f=1.5><rainb>{aText.Replace('<', '‹')}</rainb></wave>" : aText;
    }
}
