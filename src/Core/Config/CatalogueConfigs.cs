namespace tern.Game;

/// <summary>What an item costs, how many a purchase gives and how many a new player has.</summary>
public sealed class SItemConfig : IConfigRecord<PbItemConfig>
{
    public int id { get; private set; }
    public int price { get; private set; }
    public int batch { get; private set; }
    public int initCount { get; private set; }

    public float unitPrice => (float)price / batch;

    public void Setup(PbItemConfig aPbData) => (id, price, batch, initCount) = (aPbData.Id, aPbData.Price, aPbData.Batch, aPbData.InitCount);
}

public sealed class SAvatarConfig : IConfigRecord<PbAvatarConfig>
{
    public int id { get; private set; }
    public int lockType { get; private set; }
    public List<SCondition> conditions { get; private set; } = [];

    public void Setup(PbAvatarConfig aPbData) => (id, lockType, conditions) = (aPbData.Id, aPbData.LockType, SCondition.Parse(aPbData.Conditions));
}

/// <summary>A badge that unions choose.</summary>
public sealed class SFlagConfig : IConfigRecord<PbFlagConfig>
{
    public int id { get; private set; }
    public string icon { get; private set; } = "";

    public void Setup(PbFlagConfig aPbData) => (id, icon) = (aPbData.Id, aPbData.Icon);
}

/// <summary>The backdrop of a board, with the goods that stand out against it.</summary>
public sealed class SWallConfig : IConfigRecord<PbWallConfig>
{
    public string uid { get; private set; } = "";
    public HashSet<string> usableCardStyles { get; private set; } = [];

    /// <summary>An empty list allows every style.</summary>
    public bool IsUsable(string aCardStyleUid) => usableCardStyles.Count == 0 || usableCardStyles.Contains(aCardStyleUid);

    public void Setup(PbWallConfig aPbData) => (uid, usableCardStyles) = (aPbData.Uid, [.. aPbData.UsableCardStyles]);
}

/// <summary>One kind of goods, named by its picture.</summary>
public sealed class SCardConfig : IConfigRecord<PbCardConfig>
{
    public string name { get; private set; } = "";
    public string group { get; private set; } = "";

    public void Setup(PbCardConfig aPbData) => (name, group) = (aPbData.Name, aPbData.Group);
}

/// <summary>The cards of one group, in the order of the configuration.</summary>
public sealed class SCardGroupConfig(string aName)
{
    private readonly List<SCardConfig> cards = [];

    public string name { get; } = aName;
    public IReadOnlyList<SCardConfig> Cards => cards;
    public int CardCount => cards.Count;

    public void AddCard(SCardConfig aCard) => cards.Add(aCard);
}

/// <summary>Styles that look alike.</summary>
public sealed class SCardStyleGroupConfig : IConfigRecord<PbCardStyleGroupConfig>
{
    public List<string> CardStyles { get; } = [];

    public void Setup(PbCardStyleGroupConfig aPbData)
    {
        CardStyles.Clear();
        CardStyles.AddRange(aPbData.CardStyles.Distinct());
    }
}
