namespace tern.Game;

/// <summary>Item counts under "i" and the item's number.</summary>
public class SItemDictionary : SObservableDictionary<int>
{
    public static string Id2Uid(int aItemId) => $"i{aItemId}";
    public static string Id2Uid(EItemId aItemId) => Id2Uid((int)aItemId);
    public static EItemId Uid2Id(string aUid) => (EItemId)SKeyText.Number(aUid, 0);
}

/// <summary>Item counts that can be asked for by the item's number, too.</summary>
public sealed class SSuperItemDictionary : SItemDictionary
{
    public int this[int aItemId]
    {
        get => this[Id2Uid(aItemId)];
        set => this[Id2Uid(aItemId)] = value;
    }

    public int this[EItemId aItemId]
    {
        get => this[(int)aItemId];
        set => this[(int)aItemId] = value;
    }
}

/// <summary>When each buff ends, under "b" and the buff's number.</summary>
public sealed class SBuffDictionary : SObservableDictionary<long>
{
    // Buffs are asked for all the time, once a second at least.
    private static readonly Dictionary<int, string> uids = Enum.GetValues<EBuffId>().Distinct().ToDictionary(static id => (int)id, static id => $"b{(int)id}");

    public static string Id2Uid(int aBuffId) => uids.GetValueOrDefault(aBuffId) ?? $"b{aBuffId}";
    public static string Id2Uid(EBuffId aBuffId) => Id2Uid((int)aBuffId);
    public static EBuffId Uid2Id(string aUid) => (EBuffId)SKeyText.Number(aUid, 0);
}

/// <summary>Owned avatars under "a" and the avatar's number; any value but 0 means owned.</summary>
public sealed class SAvatarDictionary : SObservableDictionary<int>
{
    public static string Uid2Key(int aAvatarId) => $"a{aAvatarId}";
}

/// <summary>Lives from union members that wait to be claimed, under the server's keys.</summary>
public sealed class SFreeLifeDictionary : SObservableDictionary<SFreeLife>;

/// <summary>The player's items by their number.</summary>
public sealed class SItems(SSuperItemDictionary aItems)
{
    private readonly SSuperItemDictionary items = aItems;

    public int this[string aUid]
    {
        get => items[aUid];
        set => items[aUid] = value;
    }

    public int this[int aItemId]
    {
        get => items[aItemId];
        set => items[aItemId] = value;
    }

    public int this[EItemId aItemId]
    {
        get => items[aItemId];
        set => items[aItemId] = value;
    }
}

/// <summary>A life that a union member gave.</summary>
public sealed class SFreeLife
{
    /// <summary>The number in its key; later lives have higher ones.</summary>
    public int Index { get; private init; }

    /// <summary>Who gave it.</summary>
    public string Name { get; private init; } = "";
    public long At { get; private init; }

    public static int Key2Index(string aKey) => SKeyText.Number(aKey);

    public static SFreeLife Parse(string aKey, PbFreeLife aPbData) => new() { Index = Key2Index(aKey), Name = aPbData.Name, At = aPbData.At };

    public PbFreeLife PbSave() => new() { Name = Name, At = At };
}
