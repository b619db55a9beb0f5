namespace tern.Game;

/// <summary>One day of the VIP pass.</summary>
public sealed class SVipPassDay(SVipPassEvent aEvent, int aDayIndex)
{
    private SRewardPackage? rewardPackage;

    public string DayKey { get; } = KeyOf(aDayIndex);

    /// <summary>From 0.</summary>
    public int DayIndex { get; } = aDayIndex;

    public bool Received { get; internal set; }

    public SVipPassEvent Event { get; } = aEvent;

    public SVipPassDayConfig Config => Event.Config.Days[DayIndex];

    /// <summary>What the day gives, opened by its claim.</summary>
    public SRewardPackage RewardPackage => rewardPackage ??= SRewardPackage.Create(Config.Rewards);

    public static string KeyOf(int aDayIndex) => $"d{aDayIndex + 1}";

    /// <summary>The number in a day's key, from 1.</summary>
    public static int Key2Index(string aDayKey) => SKeyText.Number(aDayKey, 1);

    public void Open(uint aSalt = 0)
    {
        rewardPackage = SRewardPackage.Create(Config.Rewards);
        rewardPackage.Unpack((int)aSalt);
    }

    public void Receive() => Received = true;

    public void Setup(PbVipPassDay? aPbData) => Received = aPbData?.Received ?? Received;
}
