namespace Tern.GameServer;

/// <summary>A calendar month (UTC). It ends with its last second, because the hall of fame names it by that.</summary>
/// <param name="Index">Counts the months of all years.</param>
public readonly record struct Season(int Index)
{
    private const int Months = 12;

    public string Uid => $"{Index / Months}-{Index % Months + 1:D2}";

    public long StartAt => new DateTimeOffset(Index / Months, Index % Months + 1, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    public long EndAt => new Season(Index + 1).StartAt - 1;

    public Season Before => new(Index - 1);

    public static Season At(long time) => DateTimeOffset.FromUnixTimeSeconds(time) is var at ? new(at.Year * Months + at.Month - 1) : default;
}
