using System.ComponentModel;

namespace tern.Game;

/// <summary>
/// The hall's page of rankings: the players of this season or the last one, with the best three on a podium, the best of all
/// seasons, and the unions.
/// </summary>
public sealed class SRankingView : SScreen<SUIRanking>
{
    public static readonly SHallFeature Row = new("toggleRanking", EGuideType.Normal)
    {
        Page = static flow => flow.uiRanking,
        Prepare = static () => SViewCtl.Inst.uiRanking.Prepare<SUIRanking>(),
        IsOpen = static () => true,
        Open = static () => SViewCtl.Inst.RankingView.Enter().Forget(),
    };

    private const int OnPodium = 3;

    /// <summary>Seconds between two questions to a server that doesn't answer.</summary>
    private const int AskEvery = 3;

    // The lists run on under the hall's tabs.
    private const float UnderTabs = 50;

    private SRowList<SStarRankingPlayer, SUIRankRow> players = null!;
    private SRowList<SPlayerStarRankingHistory, SUIRankingPlayersFameItem> fame = null!;
    private SRowList<SStarRankingUnion, SUIRankRow> teams = null!;
    private PopupTip tip = null!;
    private EPage page;
    private bool isLast;
    private int silent;
    private long endAt;

    private enum EPage
    {
        Players,
        Fame,
        Teams,
    }

    private static SPlayer Player => SPlayer.Inst;

    private static SViewCtl Flow => SViewCtl.Inst;

    /// <summary>Shows the players of this season.</summary>
    public void ChangePlayerView() => Select(EPage.Players).Forget();

    protected internal override void OnCreate()
    {
        players = new(UI.m_goGlobalPlayerList, static (row, item) => item.Show(row));
        players.Pin(UI.m_goSelfGlobalItem, static row => row.Member.MemberKey == Player.AccountId, UnderTabs);
        UI.m_goFamePlayerList.Foot = UnderTabs;
        fame = new(UI.m_goFamePlayerList, static (season, item) => item.SetData(season));
        teams = new(UI.m_goTeamsList, static (row, item) => item.Show(row));
        teams.Pin(UI.m_goSelfTeamItem, static row => row.Union.UnionId == Player.Union?.unionId, UnderTabs);
        tip = new PopupTip(UI.m_goPoupTip);

        Lead(UI.m_togglePlayers, EPage.Players);
        Lead(UI.m_toggleTeams, EPage.Teams);
        Lead(UI.m_toggleGlobal, EPage.Players);
        Lead(UI.m_toggleFame, EPage.Fame);
        foreach (var button in new[] { UI.m_buttonGlobalLast, UI.m_buttonTeamsLast }) button.Click += () => Select(page, true).Forget();
        foreach (var button in new[] { UI.m_buttonGlobalBack, UI.m_buttonTeamsBack }) button.Click += () => Select(page).Forget();
        UI.m_buttonTip.Click += tip.TogglePopup;
    }

    protected internal override void OnShow()
    {
        SStarRankings.Inst.Updated += Refresh;
        Player.PropertyChanged += OnPlayerChanged;
    }

    protected internal override void OnHide()
    {
        SStarRankings.Inst.Updated -= Refresh;
        Player.PropertyChanged -= OnPlayerChanged;
        tip.ClosePopup();
    }

    protected override void OnSecond()
    {
        ShowTime();
        // The connection may be back, or a new season has begun.
        if (Player.Connected && (UI.m_notice.SelectedPage == SUIRanking.notice_offline && ++silent % AskEvery == 0 || endAt != 0 && endAt < STime.ServerNowAt() && !isLast)) Refresh();
    }

    private void ShowTime()
    {
        UI.m_textTime.Visible = UI.m_textGlobalTime.Visible = endAt != 0;
        UI.m_textTime.Text = SContest.GetEventTime(endAt);
        UI.m_textGlobalTime.Text = SLocalization.Inst.GetFormattedText("ranking.time", SViewCtl.GetFormatBuffTime((int)(endAt - STime.ServerNowAt())));
    }

    /// <summary>The player turns to the page. Who has not chosen a name yet is asked for one.</summary>
    private async Task Enter()
    {
        ChangePlayerView();
        if (!Player.Connected || Player.RenameTimes >= SGameConfig.Inst.RenameFreeTimes) return;
        // A window keeps the picture of what it covers, and the page is still on its way.
        await WaitUntil(() => UI.ToScreen(default).X == 0);
        await SRenameWindow.Open();
    }

    private void Lead(UiButton tab, EPage to) => tab.Click += () => Select(to).Forget();

    /// <summary>The one way to another list: tabs, buttons and rows follow from it.</summary>
    private Task Select(EPage to, bool toLast = false)
    {
        (page, isLast, endAt) = (to, toLast, 0);
        UI.m_page.SelectedIndex = (int)to;
        UI.m_season.Set(toLast);
        UI.m_notice.SelectedIndex = 0;
        UI.m_toggleTeams.Selected = to == EPage.Teams;
        UI.m_togglePlayers.Selected = to != EPage.Teams;
        UI.m_toggleGlobal.Selected = to == EPage.Players;
        UI.m_toggleFame.Selected = to == EPage.Fame;
        UI.m_goGlobalFirst.Visible = false;
        tip.ClosePopup();
        players.Clear();
        fame.Clear();
        teams.Clear();
        return Load(true);
    }

    /// <summary>The server has told something new of a ranking.</summary>
    private void Refresh() => Load(false).Forget();

    /// <summary>The own row shows the name and portrait of today.</summary>
    private void OnPlayerChanged(object? sender, PropertyChangedEventArgs change)
    {
        if (change.PropertyName is nameof(SPlayer.Name) or nameof(SPlayer.Avatar)) Refresh();
    }

    private Task Load(bool isNew) => page switch
    {
        EPage.Players => InitPlayersGlobalView(isNew),
        EPage.Fame => InitPlayersFameView(),
        _ => InitTeamsView(),
    };

    private Task InitPlayersGlobalView(bool isNew) => players.Load(() => isLast ? Flow.RankingPrevPlayerTop() : Flow.RankingPlayerTop(), ranking =>
    {
        var self = ranking.Self is { Member.Rank: 0 or > OnPodium } own ? own : null;
        players.Show([.. ranking.Players.Skip(OnPodium)], self);
        UI.m_podium.SetRankingTopData(ranking.Players);
        UI.m_goGlobalFirst.Visible = ranking.Players.Count > 0;
        if (isNew) UI.m_podium.ClipSet!.Play("show").Forget();
        OnLoaded(ranking.Players.Count, ranking.EndAt, ranking.IsKnown);
    });

    private Task InitPlayersFameView() => fame.Load(Flow.RankingPlayerHistory, seasons =>
    {
        fame.Show(seasons);
        OnLoaded(seasons.Count, 0, Player.Connected);
    });

    private Task InitTeamsView() => teams.Load(() => isLast ? Flow.RankingPrevUnionTop() : Flow.RankingUnionTop(), ranking =>
    {
        // Who has just changed the union has no row of the new one yet.
        teams.Show(ranking.Unions, ranking.Self is { } self && self.Union.UnionId == Player.Union?.unionId ? self : null);
        OnLoaded(ranking.Unions.Count, ranking.EndAt, ranking.IsKnown);
    });

    private void OnLoaded(int count, long seasonEnd, bool isKnown)
    {
        endAt = seasonEnd;
        UI.m_notice.SelectedPage = count > 0 ? SUIRanking.notice_none : isKnown ? SUIRanking.notice_empty : SUIRanking.notice_offline;
        // Whatever is still missing, the next second asks for: here, an old answer would ask for itself without end.
        ShowTime();
    }
}
