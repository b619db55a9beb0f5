namespace tern.Game;

public enum EConditionType
{
    /// <summary>The level that the player sees: levels won plus one.</summary>
    Lv = 1,
    Star = 2,
}

/// <summary>How far a player must have come before something opens.</summary>
public class SCondition
{
    public EConditionType Type { get; set; }
    public int Value { get; set; }

    public bool IsLv => Type == EConditionType.Lv;
    public bool IsStar => Type == EConditionType.Star;

    /// <summary>The conditions of a list; kinds that the game does not know block nothing.</summary>
    public static List<SCondition> Parse(IEnumerable<PbCondition>? aConditions)
    {
        var conditions = new List<SCondition>();
        foreach (var pb in aConditions ?? [])
        {
            if (pb.Type == (int)EConditionType.Lv)
                conditions.Add(new SConditionLv(pb.Value));
            else if (pb.Type == (int)EConditionType.Star)
                conditions.Add(new SConditionStar(pb.Value));
        }
        return conditions;
    }
}

public sealed class SConditionLv : SCondition
{
    public SConditionLv(int aValue = 0) => (Type, Value) = (EConditionType.Lv, aValue);
}

public sealed class SConditionStar : SCondition
{
    public SConditionStar(int aValue = 0) => (Type, Value) = (EConditionType.Star, aValue);
}
