namespace tern.Game;

/// <summary>Sets that belong together.</summary>
public sealed class SThemeCollectTheme : IComparable<SThemeCollectTheme>
{
    internal SThemeCollectTheme(SThemeCollectSystem aAlbum, int aId)
    {
        (Album, Id) = (aAlbum, aId);
        foreach (var child in Config.Childs.Values) Childs.Add(new(this, child));
    }

    public SThemeCollectSystem Album { get; }
    public int Id { get; }
    public string Key => $"t{Id}";
    public SThemeCollectThemeConfig Config => SGameConfig.Inst.ThemeCollectConfig.Themes[Id]!;
    public SSortPool<SThemeCollectChild> Childs { get; } = [];
    public int ChildCount => Childs.Count;
    public bool Completed => Childs.TrueForAll(static child => child.Completed);

    /// <summary>How many of 100 of its cards are held.</summary>
    public int Percent => Childs.Sum(static child => child.CardCount) is > 0 and var all ? Childs.Sum(static child => child.OwnedCount) * 100 / all : 0;

    public bool Received => Album.State.Themes.TryGetValue(Key, out var state) && state.Received;

    public SThemeCollectChild? FindChild(int aSetId) => Childs.Find(child => child.Id == aSetId);

    public int CompareTo(SThemeCollectTheme? aOther) => Id.CompareTo(aOther?.Id ?? int.MinValue);
}

/// <summary>A set of cards, which pays once when it is complete.</summary>
public sealed class SThemeCollectChild(SThemeCollectTheme aTheme, SThemeCollectChildConfig aConfig) : IComparable<SThemeCollectChild>
{
    public SThemeCollectTheme Theme { get; } = aTheme;

    /// <summary>As it is now: a new configuration counts at once, as it does at the server.</summary>
    public SThemeCollectChildConfig Config =>
        SGameConfig.Inst.ThemeCollectConfig.Themes.TryGetValue(Theme.Id, out var theme) && theme.Childs.TryGetValue(Id, out var present) ? present : aConfig;

    public int Id { get; } = aConfig.Id;
    public string Key => $"c{Id}";
    public string Uid => Config.Uid;
    public string Name => SLocalization.Inst.GetText($"themecollecthelp.{Theme.Id}.child.{Id}");
    public SSortPool<SThemeCollectCard> Cards { get; } = [];
    public int CardCount => Cards.Count;

    /// <summary>How many different ones are held.</summary>
    public int OwnedCount => Cards.Count(static card => card.Completed);

    public bool Completed => OwnedCount == CardCount;

    public bool Received
    {
        get => Theme.Album.State.Themes.TryGetValue(Theme.Key, out var theme) && theme.Childs.TryGetValue(Key, out var state) && state.Received;
        internal set
        {
            var themes = Theme.Album.State.Themes;
            var theme = themes.TryGetValue(Theme.Key, out var known) ? known : themes[Theme.Key] = new();
            theme.Childs[Key] = new() { Received = value };
        }
    }

    /// <summary>Made anew for the claim: the configuration may have changed since somebody looked at it.</summary>
    public SRewardPackage RewardPackage
    {
        get => field ??= SRewardPackage.Create(Config.Rewards);
        internal set;
    }

    /// <summary>New cards, and the reward of the whole set while it waits.</summary>
    public int NewsCount => Cards.Count(static card => card.IsNew) + (Completed && !Received ? 1 : 0);

    public string IconAssetKey => SThemeCollectCard.Picture(this, Config.Icon.Length > 0 ? Config.Icon : $"img_avatar_{Uid}");

    /// <summary>Claims its rewards; they lie in the package then.</summary>
    public bool Receive() => SCommandService.Inst.CmdThemeCollectClaimChild(Theme.Id, Id, SRewardPackage.NewSalt);

    /// <summary>The player has looked at its cards.</summary>
    public void See()
    {
        foreach (var card in Cards) Theme.Album.See(card.Uid);
    }

    public int CompareTo(SThemeCollectChild? aOther) => Id.CompareTo(aOther?.Id ?? int.MinValue);
}

public sealed class SThemeCollectCard(SThemeCollectChild aChild, SThemeCollectCardConfig aConfig) : IComparable<SThemeCollectCard>
{
    public SThemeCollectChild ThemeChild { get; } = aChild;
    public SThemeCollectTheme Theme => ThemeChild.Theme;

    /// <summary>As it is now: a new price counts at once, as it does at the server.</summary>
    public SThemeCollectCardConfig Config => SGameConfig.Inst.ThemeCollectConfig.Cards.TryGetValue(Uid, out var present) ? present : aConfig;

    public string Uid { get; } = aConfig.Uid;
    public string Name => SLocalization.Inst.GetText($"themecollecthelp.{Theme.Id}.child.{ThemeChild.Id}.card.{Uid}");
    public int Count => Theme.Album.CountOf(Uid);
    public int Doubles => Math.Max(Count - 1, 0);
    public bool Completed => Count > 0;

    /// <summary>Found since the start of the game, and the player has not seen it in its set yet.</summary>
    public bool IsNew => Theme.Album.IsNew(Uid);

    public string IconAssetKey => Picture(ThemeChild, Config.Icon.Length > 0 ? Config.Icon : $"card_worldtrip_{ThemeChild.Uid}_{Config.Id:00}");

    public int CompareTo(SThemeCollectCard? aOther) => Config.Sort.CompareTo(aOther?.Config.Sort ?? int.MinValue);

    internal static string Picture(SThemeCollectChild child, string name) => $"ThemeCollect/Cards/t{child.Theme.Id}/{child.Uid}/{name}.png";
}

/// <summary>A box that has been bought, with what lay in it.</summary>
public sealed class SThemeCollectBox(int aIndex, SThemeCollectBoxConfig aConfig)
{
    /// <summary>Its place in the shop.</summary>
    public int Index { get; } = aIndex;
    public SThemeCollectBoxConfig Config { get; } = aConfig;
    public string Uid => Config.Uid;
    public int Price => Config.Price;
    public SRewardPackage RewardPackage { get; } = SRewardPackage.Create(aConfig.Rewards);
}
