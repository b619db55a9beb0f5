namespace tern.Game;

public enum ECountryUid
{
    Ara,
    Chn,
    Deu,
    Eng,
    Esp,
    Fra,
    Gre,
    Ina,
    Ita,
    Jpn,
    Kor,
    Pol,
    Pra,
    Prt,
    Rou,
    Rus,
    Swe,
    Tha,
    Tur,
    Twn,
    Ukr,
    Vnm,
    Max,
}

public static class Country
{
    /// <summary>By their uid.</summary>
    public static readonly string[] ShortNames = Enum.GetNames<ECountryUid>()[..^1];

    public static int RandUid() => SRand.Int(0, ShortNames.Length);

    /// <summary>The picture of its flag.</summary>
    public static string IconUrl(int aCountryUid) => $"ui://imgs/Icon{ShortNames[aCountryUid]}";
}

/// <summary>Names for players of the game's own.</summary>
public static class PlayerNames
{
    public static readonly string[] Names =
    [
        "Alice", "Arthur", "Amelia", "Adrian", "Astrid", "Anton", "Aurora", "Albert", "Agnes", "Andrea",
        "Anders", "Audrey", "Antonia", "August", "Amira", "Andre", "Annika", "Alonso", "Ariane", "Aiden",
    ];

    public static string[] ChoiceMany(int aCount) => SRand.ChoiceMany(aCount, Names);
}
