namespace tern.Game;

public enum ERewardType
{
    Coin = 1,
    Life = 2,
    Item = 3,
    Buff = 4,
    CollectEventItem = 5,
    EventScore = 6,
    Star = 7,
    ThemeCardPackage = 8,
    ThemeCard = 9,
    Ticket = 10,
    FurniturePoint = 11,
}

/// <summary>One thing that the game pays. The text forms also go into analytics: they stay as they are.</summary>
public class SReward
{
    protected static readonly ILog logger = LogManager.GetLogger(typeof(SReward));

    protected SReward(ERewardType aType, int aAmount) => (Type, Amount) = (aType, aAmount);

    public ERewardType Type { get; set; }

    /// <summary>How many; for a buff its seconds.</summary>
    public int Amount { get; set; }

    public bool IsCoin => Type == ERewardType.Coin;
    public bool IsLife => Type == ERewardType.Life;
    public bool IsItem => Type == ERewardType.Item;
    public bool IsBuff => Type == ERewardType.Buff;
    public bool IsCollectEventItem => Type == ERewardType.CollectEventItem;
    public bool IsEventScore => Type == ERewardType.EventScore;
    public bool IsStar => Type == ERewardType.Star;
    public bool IsThemeCardPacakge => Type == ERewardType.ThemeCardPackage;
    public bool IsThemeCard => Type == ERewardType.ThemeCard;
    public bool IsTicket => Type == ERewardType.Ticket;
    public bool IsFurniturePoint => Type == ERewardType.FurniturePoint;

    /// <summary>A card, or a pack of them.</summary>
    public bool IsForAlbum => IsThemeCard || IsThemeCardPacakge;

    /// <summary>The configured rewards in their order. Event items, scores and stars are never configured and left out.</summary>
    public static List<SReward> Parse(IEnumerable<PbReward> aRewards) => [.. aRewards.Select(Parse).OfType<SReward>()];

    /// <summary>How many coins are among them.</summary>
    public static int CoinsIn(IEnumerable<SReward> aRewards) => aRewards.Where(static reward => reward.IsCoin).Sum(static reward => reward.Amount);

    /// <summary>More or less of the same.</summary>
    public virtual SReward WithAmount(int aAmount)
    {
        var copy = (SReward)MemberwiseClone();
        copy.Amount = aAmount;
        return copy;
    }

    public override string ToString() => $"Type={Type}({Type}), Amount={Amount}";

    private static SReward? Parse(PbReward pb) => (ERewardType)pb.Type switch
    {
        ERewardType.Coin => new SRewardCoin(pb.Amount),
        ERewardType.Life => new SRewardLife(pb.Amount),
        ERewardType.Item => new SRewardItem((EItemId)pb.Id, pb.Amount),
        ERewardType.Buff => new SRewardBuff((EBuffId)pb.Id, pb.Amount),
        ERewardType.ThemeCardPackage => new SRewardThemeCardPackage(pb.Uid, pb.Amount),
        ERewardType.ThemeCard => new SRewardThemeCard(pb.Uid, pb.Amount),
        ERewardType.Ticket => new SRewardTicket(pb.Amount),
        ERewardType.FurniturePoint => new SRewardFurniturePoint(pb.Amount),
        _ => null,
    };
}
