/*
 * Defines what a player can be given: one small class for each kind of reward, each passing its
 * ERewardType and its amount to SReward and adding an id where the kind needs one. The static
 * Parse methods turn configuration text into rewards through RewardText, which drops entries it
 * can't use instead of throwing. Card packs hold state beyond that: Open fills Cards from the
 * packages of SGameConfig and hands back the salt that the next opening must start from.
 */
using System.Globalization;

namespace tern.Game;

public sealed class SRewardCoin(int aAmount = 0) : SReward(ERewardType.Coin, aAmount);

public sealed class SRewardLife(int aAmount = 0) : SReward(ERewardType.Life, aAmount);

public sealed class SRewardStar(int aAmount = 0) : SReward(ERewardType.Star, aAmount);

public sealed class SRewardTicket(int aAmount = 0) : SReward(ERewardType.Ticket, aAmount);

public sealed class SRewardFurniturePoint(int aAmount = 0) : SReward(ERewardType.FurniturePoint, aAmount);

public sealed class SRewardItem(EItemId aItemId = default, int aAmount = 0) : SReward(ERewardType.Item, aAmount)
{
    public EItemId ItemId { get; set; } = aItemId;

    /// <summary>Reads "id,amount;id,amount".</summary>
    public static List<SRewardItem> Parse(string aText) => [.. RewardText.Pairs(aText).Select(pair => new SRewardItem((EItemId)pair.Id, pair.Amount))];

    public override string ToString() => $"Type={Type}({Type}), ItemId={ItemId}({ItemId}), Amount={Amount}";
}

/// <summary>
/// The base Amount holds the duration, which Parse reads as seconds, so code that scales or adds up
/// amounts changes time here and not a count.
/// </summary>
public sealed class SRewardBuff(EBuffId aBuffId = default, int aDuration = 0) : SReward(ERewardType.Buff, aDuration)
{
    public EBuffId BuffId { get; set; } = aBuffId;

    /// <summary>Reads "id,seconds;id,seconds".</summary>
    public static List<SRewardBuff> Parse(string aText) => [.. RewardText.Pairs(aText).Select(pair => new SRewardBuff((EBuffId)pair.Id, pair.Amount))];

    public override string ToString() => $"Type={Type}({Type}), BuffId={BuffId}({BuffId}), Amount={Amount}";
}

/// <summary>Things found on the shelves for the treasure hunt.</summary>
public sealed class SRewardCollectEventItem(int aId = 0, int aAmount = 0) : SReward(ERewardType.CollectEventItem, aAmount)
{
    public int Id { get; set; } = aId;

    public override string ToString() => $"Type={Type}({Type}), Id={Id}, Amount={Amount}";
}

/// <summary>
/// The score travels as the base Amount; only the event it belongs to is kept here.
/// </summary>
public sealed class SRewardEventScore(EEventId aEventId = default, int aScore = 0) : SReward(ERewardType.EventScore, aScore)
{
    public EEventId EventId { get; set; } = aEventId;

    public override string ToString() => $"Type={Type}({Type}), EventId={EventId}({EventId}), Amount={Amount}";
}

public sealed class SRewardThemeCard(string aUid = "", int aAmount = 0) : SReward(ERewardType.ThemeCard, aAmount)
{
    public string Uid { get; set; } = aUid;

    /// <summary>Reads "uid;uid,amount".</summary>
    public static List<SRewardThemeCard> Parse(string aText) => [.. RewardText.Names(aText).Select(name => new SRewardThemeCard(name.Uid, name.Amount))];

    public override string ToString() => $"Type={Type}({Type}), Uid={Uid}, Amount={Amount}";
}

/// <summary>Card packs of one kind; a salt decides which cards lie in them.</summary>
public sealed class SRewardThemeCardPackage(string aUid = "", int aAmount = 0) : SReward(ERewardType.ThemeCardPackage, aAmount)
{
    public string Uid { get; set; } = aUid;

    /// <summary>The salt of the last opening.</summary>
    public uint Salt { get; private set; }
    /// <summary>
    /// The same list that Open returns, so a caller that changes the result changes this too. Each
    /// opening puts a new list here and leaves earlier ones alone.
    /// </summary>
    public List<SRewardThemeCard> Cards { get; private set; } = [];

    /// <summary>Reads "uid;uid,amount", blanks around a name left out.</summary>
    public static List<SRewardThemeCardPackage> Parse(string aText) =>
        [.. RewardText.Names(aText).Where(name => name.Uid.Trim().Length > 0).Select(name => new SRewardThemeCardPackage(name.Uid.Trim(), name.Amount))];

    /// <summary>Unopened.</summary>
    public override SReward WithAmount(int aAmount) => new SRewardThemeCardPackage(Uid, aAmount);

    /// <summary>Opens every pack, each with a salt of its own; the next salt comes back.</summary>
    public List<SRewardThemeCard> Open(uint aSalt, out uint aOutSalt)
    {
        // Set before the lookup, so that an unknown package still gives the caller its own salt
        // back, with none used up.
        Salt = aOutSalt = aSalt;
        Cards = [];
        if (!SGameConfig.Inst.ThemeCollectConfig.Packages.TryGetValue(Uid, out var package))
        {
            logger.Error($"SRewardThemeCardPacakge: {Uid} is not exists");
            return Cards;
        }
        // One salt for each pack: with aSalt 7 and Amount 3 the packs open with 7, 8 and 9, and
        // aOutSalt ends at 10 while Salt stays 7. An Amount of 0 opens nothing and returns the
        // salt as it came.
        for (var i = 0; i < Amount; i++)
            Cards.AddRange(package.Open(aOutSalt++));
        return Cards;
    }

    public override string ToString() =>
        $"Type={Type}({Type}), Uid={Uid}, Amount={Amount}, Salt={Salt}, Cards=\n{string.Join('\n', Cards.Select((card, index) => $"{index + 1}: {card}"))}";
}

/// <summary>Rewards written as text, entries apart by ";" and their fields by ",".</summary>
internal static class RewardText
{
    /// <summary>
    /// Keeps only entries with exactly two numbers and an amount above 0; the id may be any
    /// integer. "3,2;4,0;x,1;5" yields just (3, 2), and an empty text yields nothing.
    /// </summary>
    public static IEnumerable<(int Id, int Amount)> Pairs(string text)
    {
        foreach (var entry in text.Split(';'))
        {
            if (entry.Split(',') is [var id, var amount] && Number(id) is { } number && Number(amount) is > 0 and var count)
                yield return (number, count);
        }
    }

    /// <summary>
    /// The amount may be left out and then counts as 1: "a;b,3;c,0" yields (a, 1) and (b, 3). Names
    /// come out untrimmed, so a caller that wants them without blanks must trim them, as the card
    /// packs do.
    /// </summary>
    public static IEnumerable<(string Uid, int Amount)> Names(string text)
    {
        foreach (var entry in text.Split(';').Where(entry => entry.Trim().Length > 0))
        {
            var fields = entry.Split(',');
            // Only exactly two fields carry an amount; with three or more the rest is ignored and
            // the amount is 1. An unreadable amount becomes null, which fails the comparison
            // below, so its entry is dropped.
            var amount = fields.Length == 2 ? Number(fields[1]) : 1;
            if (amount > 0)
                yield return (fields[0], amount.Value);
        }
    }

    /// <summary>
    /// The invariant culture makes the same text read alike on every device. Blanks around the
    /// number are allowed; a number too large for an int gives null, like any other unreadable
    /// text.
    /// </summary>
    private static int? Number(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null;
}
