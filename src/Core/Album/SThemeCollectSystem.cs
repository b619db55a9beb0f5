namespace tern.Game;

/// <summary>
/// An album of cards: the player's own (<see cref="SSingletonModel{T}.Inst"/>) or one that is only looked at. Themes, sets
/// and cards follow the configuration; what is held of them lies in the state, which also keeps what the present
/// configuration lacks, or what was loaded while the album was switched off.
/// </summary>
public sealed class SThemeCollectSystem : SSingletonModel<SThemeCollectSystem>, IPlayerFeature
{
    // Found since the start, and not looked at yet.
    private readonly HashSet<string> news = [];

    public SThemeCollectSystem()
    {
        foreach (var id in SGameConfig.Inst.ThemeCollectConfig.Themes.Keys) Themes.Add(new(this, id));
        foreach (var (uid, config) in SGameConfig.Inst.ThemeCollectConfig.Cards)
        {
            if (FindTheme(config.Theme)?.FindChild(config.Sid) is not { } child)
            {
                logger.ErrorFormat("The card {0} has no set: the album goes without it.", uid);
                continue;
            }
            child.Cards.Add(Cards[uid] = new(child, config));
        }
    }

    public SSortPool<SThemeCollectTheme> Themes { get; } = [];

    public int ThemeCount => Themes.Count;

    public SDictionary<string, SThemeCollectCard> Cards { get; } = new();

    public List<SCondition> Conditions => SServerConfig.Inst.ThemeCollectSystemConditions;

    /// <summary>How often doubles were swapped for tickets.</summary>
    public int ExchangeTimes => State.ExchangeTimes;

    public int ConvertibleCardCount => Cards.Values.Sum(static card => card.Doubles);

    /// <summary>What the doubles are worth.</summary>
    public int ConvertibleTickets => Cards.Values.Sum(static card => card.Doubles * card.Config.Price);

    /// <summary>What the player has not seen yet, or not claimed.</summary>
    public int NewsCount => Themes.Sum(static theme => theme.Childs.Sum(static child => child.NewsCount));

    /// <summary>There is an album at all.</summary>
    public bool Opened => SServerConfig.Inst.EnableThemeCollectSystem && SGameConfig.Inst.ThemeCollectConfig.Themes.Count > 0;

    public PbThemeCollectSystem PbSave
    {
        get
        {
            var save = State.Clone();
            foreach (var theme in Themes)
            {
                var saved = save.Themes.TryGetValue(theme.Key, out var known) ? known : save.Themes[theme.Key] = new();
                foreach (var child in theme.Childs)
                    if (!saved.Childs.ContainsKey(child.Key)) saved.Childs[child.Key] = new();
            }
            return save;
        }
    }

    string IPlayerFeature.Commands => "/api/tern/themeCollect/";

    internal PbThemeCollectSystem State { get; private set; } = new();

    /// <summary>The player has come far enough for it.</summary>
    public bool IsActivate() => Opened && SPlayer.Inst.CheckConditions(Conditions);

    public SThemeCollectTheme? FindTheme(int aThemeId) => Themes.Find(theme => theme.Id == aThemeId);

    /// <summary>Takes a stored album. Themes and sets that it doesn't name keep what was received.</summary>
    public void Setup(PbThemeCollectSystem? aPbData)
    {
        if (aPbData is null) return;
        var (last, next) = (State, aPbData.Clone());
        foreach (var (key, theme) in last.Themes)
        {
            if (!next.Themes.TryGetValue(key, out var taken))
            {
                next.Themes[key] = theme;
                continue;
            }
            foreach (var (child, received) in theme.Childs)
                if (!taken.Childs.ContainsKey(child)) taken.Childs[child] = received;
        }
        State = next;
    }

    public void AddCard(SRewardThemeCard aCard)
    {
        if (aCard.Amount < 1) return;
        if (CountOf(aCard.Uid) == 0) news.Add(aCard.Uid);
        SetCount(aCard.Uid, CountOf(aCard.Uid) + aCard.Amount);
    }

    /// <summary>Buys the box at that place of the shop; none when it is not there, too dear, or cannot be bought now.</summary>
    public SThemeCollectBox? OpenBox(int aBoxIndex)
    {
        if (SGameConfig.Inst.ThemeCollectConfig.SortBoxs.ElementAtOrDefault(aBoxIndex) is not { } config) return null;
        var box = new SThemeCollectBox(aBoxIndex, config);
        box.RewardPackage.Unpack();
        var salt = box.RewardPackage.Salt;
        if (!SCommandService.Inst.CmdThemeCollectOpenBox(box.Uid, salt)) return null;
        var log = SLogService.CreateLog("openBox").AddParameter("boxIndex", aBoxIndex).AddParameter("boxUid", box.Uid).AddParameter("salt", salt);
        for (var i = 0; i < box.RewardPackage.Rewards.Count; i++) log.AddParameter($"reward({i + 1})", box.RewardPackage.Rewards[i]);
        log.Commit();
        return box;
    }

    /// <summary>Swaps all doubles for tickets.</summary>
    public bool ConvertibleCards2Ticket() =>
        ConvertibleTickets > 0 && SCommandService.Inst.CmdThemeCollectExchange(ConvertibleTickets);

    internal int CountOf(string aUid) => State.Cards.TryGetValue(aUid, out var card) ? card.Count : 0;

    internal bool IsNew(string aUid) => news.Contains(aUid);

    internal void See(string aUid) => news.Remove(aUid);

    internal void Exchange()
    {
        State.ExchangeTimes++;
        foreach (var card in Cards.Values.Where(static card => card.Doubles > 0)) SetCount(card.Uid, 1);
    }

    void IPlayerFeature.Save(PbSave aSave) => aSave.ThemeCollectSystem = PbSave;

    void IPlayerFeature.Load(PbSave aSave) => Setup(aSave.ThemeCollectSystem);

    void IPlayerFeature.Setup(PbGameData aPbData) => Setup(aPbData.ThemeCollectSystem);

    void IPlayerFeature.Reset() => Dispose();

    bool IPlayerFeature.AddCard(SRewardThemeCard aCard)
    {
        AddCard(aCard);
        return true;
    }

    private void SetCount(string uid, int count) => State.Cards[uid] = new() { Count = count };
}
