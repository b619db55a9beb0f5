namespace tern.Game;

/// <summary>The card album: themes hold sets, sets hold cards; packs and boxes give cards.</summary>
public sealed class SThemeCollectConfig
{
    public SDictionary<string, SThemeCollectPackageConfig> Packages { get; } = new();
    public SDictionary<string, SThemeCollectCardConfig> Cards { get; } = new();
    public SDictionary<int, SThemeCollectThemeConfig> Themes { get; } = new();
    public SDictionary<string, SThemeCollectBoxConfig> Boxs { get; } = new();

    /// <summary>The boxes as the shop shows them; their place here is their index.</summary>
    public SSortPool<SThemeCollectBoxConfig> SortBoxs { get; } = new();

    public void Setup(PbThemeCollectConfig? aPbData)
    {
        if (aPbData is null)
            return;
        SRecords.Refill(Packages, aPbData.Packages);
        SRecords.Refill(Cards, aPbData.Cards);
        SRecords.Refill(Themes, aPbData.Themes);
        SRecords.Refill(Boxs, aPbData.Boxes);
        SortBoxs.Clear();
        SortBoxs.AddRange(Boxs.Values);
    }
}

public sealed class SThemeCollectCardConfig : IConfigRecord<PbThemeCollectCardConfig>
{
    public string Uid { get; private set; } = "";
    public int Theme { get; private set; }

    /// <summary>The set within its theme.</summary>
    public int Sid { get; private set; }

    /// <summary>The number within its set.</summary>
    public int Id { get; private set; }
    public int Lv { get; private set; }

    /// <summary>Empty for the picture that follows from set and number.</summary>
    public string Icon { get; private set; } = "";

    /// <summary>Tickets for one double.</summary>
    public int Price { get; private set; }
    public int Sort { get; private set; }

    public void Setup(PbThemeCollectCardConfig aPbData)
    {
        (Uid, Theme, Sid, Id) = (aPbData.Uid, aPbData.Theme, aPbData.Sid, aPbData.Id);
        (Lv, Icon, Price, Sort) = (aPbData.Lv, aPbData.Icon, aPbData.Price, aPbData.Sort);
    }
}

public sealed class SThemeCollectThemeConfig : IConfigRecord<PbThemeCollectThemeConfig>
{
    public int Sort { get; private set; }
    public List<SReward> Rewards { get; private set; } = [];
    public SDictionary<int, SThemeCollectChildConfig> Childs { get; } = new();

    public void Setup(PbThemeCollectThemeConfig aPbData)
    {
        (Sort, Rewards) = (aPbData.Sort, SReward.Parse(aPbData.Rewards));
        Childs.Clear();
        foreach (var (id, pb) in aPbData.Childs)
            (Childs[id] = new(id)).Setup(pb);
    }
}

/// <summary>A set of cards.</summary>
public sealed class SThemeCollectChildConfig(int aId)
{
    public int Id { get; } = aId;

    /// <summary>Names the folder of its pictures.</summary>
    public string Uid { get; private set; } = "";
    public string Icon { get; private set; } = "";
    public List<SReward> Rewards { get; private set; } = [];

    public void Setup(PbThemeCollectChildConfig aPbData) => (Uid, Icon, Rewards) = (aPbData.Uid, aPbData.Icon, SReward.Parse(aPbData.Rewards));
}

/// <summary>A box of the ticket shop.</summary>
public sealed class SThemeCollectBoxConfig : IConfigRecord<PbThemeCollectBoxConfig>, IComparable<SThemeCollectBoxConfig>
{
    public string Uid { get; private set; } = "";
    public int Sort { get; private set; }

    /// <summary>Tickets.</summary>
    public int Price { get; private set; }
    public List<SReward> Rewards { get; private set; } = [];

    public void Setup(PbThemeCollectBoxConfig aPbData) => (Uid, Sort, Price, Rewards) = (aPbData.Uid, aPbData.Sort, aPbData.Price, SReward.Parse(aPbData.Rewards));

    public int CompareTo(SThemeCollectBoxConfig? aOther) => Sort.CompareTo(aOther?.Sort ?? int.MinValue);
}
