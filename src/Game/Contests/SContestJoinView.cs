namespace tern.Game;

/// <summary>Invites to a contest in which the player does not take part yet.</summary>
public sealed class SContestJoinView(SContest aContest) : SScreen<SUIContestJoin>
{
    private List<SReward> prizes = [];

    protected internal override void OnCreate()
    {
        UI.m_contest.SelectedPage = aContest.Page;
        UI.m_title.m_color.SelectedPage = aContest.Color;
        UI.m_title.Title!.SetKey(aContest.Title);
        UI.m_textTip.SetKey(aContest.Tip);
        UI.m_buttonStart.Title!.SetKey(aContest.Start);
        UI.m_prizes.ItemRenderer = (index, cell) => ((SUIContestPrize)cell).m_item.View.SetItemData(prizes[index]);
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.m_buttonInfo.Command = new UiCommand(() => aContest.Help(SViewCtl.Inst).Show());
        UI.m_buttonStart.Command = new UiCommand(() => aContest.Join(Root));
    }

    protected internal override void OnShow()
    {
        prizes = aContest.Prizes();
        UI.m_prizes.ItemCount = prizes.Count;
        UI.m_show.Play().Forget();
        aContest.ShowHelpOnce();
    }

    protected override void OnSecond()
    {
        if (aContest.EndAt is { } end) UI.m_time.Text = SContest.GetEventTime(end());
    }
}
