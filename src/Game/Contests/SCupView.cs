namespace tern.Game;

/// <summary>
/// The ranking of a cup. It shows what the game knows and asks for the present state at each showing; after the end it asks
/// until the last ranking has come, and then hands over the prize.
/// </summary>
public sealed class SCupView(SContest aContest, Func<ICup> aCup, SCupLook aLook) : SScreen<SUICup>
{
    private const int FullGroup = 50;
    private const int Steps = 5;
    private const float Bottom = 2020, BottomWithPrize = 1720, Edge = 20;
    private const int AskEvery = 5;

    private SRowList<SCupRow, SUICupRow> rows = null!;
    private Task asking = Task.CompletedTask;
    private int asked;
    private int step;

    private ICup Cup => aCup();

    private UiList List => UI.m_scrollRect;

    protected internal override void OnCreate()
    {
        UI.m_contest.SelectedPage = aContest.Page;
        UI.m_title.m_color.SelectedPage = aContest.Color;
        UI.m_title.Title!.SetKey(aContest.Title);
        List.ItemProvider = static () => Open(SUICupRow.CreateInstance()!);
        rows = new SRowList<SCupRow, SUICupRow>(List, Fill);
        rows.Pin(Open(UI.m_own), static row => row.IsOwn);
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.m_buttonInfo.Command = new UiCommand(() => aContest.Help(SViewCtl.Inst).Show());
        UI.m_buttonGain.Command = new UiCommand(Claim);
    }

    protected internal override void OnShow()
    {
        step = 0;
        InitView();
        List.ScrollToItem(Math.Max(rows.Rows.ToList().FindIndex(static row => row.IsOwn), 0), 0);
        Ask();
        aContest.ShowHelpOnce();
    }

    protected override void OnSecond()
    {
        if (Cup.Group is not { } group) return;
        UI.m_textTime.Text = SContest.GetEventTime(group.EndAt);
        if (UI.m_state.SelectedIndex == 1) return;
        // The first and the last ranking may have come without being asked for here.
        if (group.IsClaimable || rows.Rows.Count == 0 && group.Members.Count > 0) InitView();
        // There is none before the server has heard of the player's first win.
        else if (group.Members.Count == 0 || group.IsEnded && ++asked % AskEvery == 0) Ask();
    }

    private void Ask()
    {
        if (!asking.IsCompleted) return;
        asking = While(aContest.Load(SViewCtl.Inst));
        asking.Forget();
    }

    /// <summary>Shows the cup as the game knows it now.</summary>
    public void InitView()
    {
        if (Cup.Group is not { } group)
        {
            Root.Hide();
            return;
        }
        var members = group.Members.Select((member, i) => new SCupRow(member, member == group.Self, group.PrizeOf(i + 1)?.Rewards ?? [], aLook)).ToList();
        // A group that still grows looks for more players.
        if (members.Count is > 0 and < FullGroup && !group.IsEnded) members.Add(SCupRow.Search);
        var ended = group.IsClaimable;
        if (ended != (UI.m_state.SelectedIndex == 1) || !ended) UI.ClipSet!.Play(ended ? "End" : "Normal").Forget();
        UI.m_state.Set(ended);
        var top = aLook.Top;
        UI.m_board.Y = top;
        UI.m_board.Height = (ended ? BottomWithPrize : Bottom) - top;
        List.Y = top + Edge;
        List.Height = UI.m_board.Height - 2 * Edge;
        rows.Show(members);
        if (Cup is IStreakCup streak) ShowSteps(streak);
    }

    private void ShowSteps(IStreakCup streak)
    {
        UiText[] texts = [UI.m_textLv1, UI.m_textLv2, UI.m_textLv3, UI.m_textLv4, UI.m_textLv5];
        UiImage[] tiles = [UI.m_step1, UI.m_step2, UI.m_step3, UI.m_step4, UI.m_step5];
        var next = Math.Min(streak.WinStreak + 1, Steps);
        for (var i = 0; i < Steps; i++)
        {
            texts[i].Text = $"x{SWinStreakRankingEventInstance.GetMultiple(streak.Multiples, i + 1)}";
            tiles[i].Picture = i < next ? "ui/btn_green_l" : "ui/btn_grey_l";
        }
        if (next != step) UI.ClipSet!.Play($"Select{next}").Forget();
        step = next;
    }

    /// <summary>The bag of a row tells what lies in it.</summary>
    private static SUICupRow Open(SUICupRow row)
    {
        row.m_buttonBox.Command = new UiCommand(() => SUIAutoPopup.Show(((SCupRow)row.Data!).Prize, row.m_buttonBox));
        return row;
    }

    private static void Fill(SCupRow data, SUICupRow row)
    {
        row.Data = data;
        row.m_whose.SelectedPage = data.Page;
        row.m_union.SelectedIndex = data.Union.Length > 0 ? 0 : 1;
        row.m_imageRanking.Picture = data.Medal;
        row.m_texRanking.Style = data.RankStyle;
        row.m_texRanking.Text = data.Rank;
        SViewCtl.LoadHeadImageByUid(row.m_imageHead.m_icon, data.Avatar);
        SViewCtl.SetTextAutoColorName(row.m_textName, data.Name, data.IsColorName);
        row.m_textUnion.Text = data.Union;
        row.m_imageScore.Picture = data.ScoreIcon;
        row.m_textValue.Text = data.Score;
        row.m_imageButton.Picture = data.Pack;
    }

    private async Task Claim()
    {
        if (aContest.Settle(SViewCtl.Inst) is not { } package) return;
        Root.Hide();
        SViewCtl.Inst.HallView.Refresh();
        await SPurchaseClaimView.Open(package);
    }
}
