namespace tern.Game;

/// <summary>The days of the running VIP pass, whose gifts are fetched here.</summary>
public sealed class SVipPassEventOpenWindow : SDialog<SVipPassEventOpenWindow, SUIVipPassEventOpen>, IOfferDisplay
{
    private const int PerLine = 3;

    private readonly List<SVipPassEventItem> goDayList = [];
    private int today;

    private static SVipPassEvent Pass => SVipPassEvent.Inst;

    void IOfferDisplay.RefreshOffers() => ShowDays();

    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_buttonClose.Command = new UiCommand(Hide);
    }

    protected override void OnBeforeShow()
    {
        if (goDayList.Count != Pass.Config.DayCount) MakeDays(Pass.Config.DayCount);
        ShowDays();
    }

    protected override void OnSecond()
    {
        // Each 24 hours after the purchase bring the next gift.
        if (today != Pass.CurrentDayIndex()) ShowDays();
        // Days that nobody has fetched outlast the pass.
        UI.m_textTime.Text = Pass.EndAt > STime.ServerNowAt()
            ? SLocalization.Inst.GetFormattedText("vip.time", Math.Min(today + 1, Pass.Config.DayCount))
            : SLocalization.Inst.GetText("event.finish");
    }

    private void ShowDays()
    {
        today = Pass.CurrentDayIndex();
        foreach (var day in goDayList) day.SetDayData();
    }

    private void MakeDays(int count)
    {
        goDayList.Clear();
        UI.m_goDayList.RemoveAll();
        for (var index = 0; index < count; index++)
        {
            var item = new SVipPassEventItem(index);
            // Days of a line that is not full share it.
            var last = count % PerLine;
            if (index >= count - last) item.Node.Width = (UI.m_goDayList.Width - (last - 1) * UI.m_goDayList.Gap) / last;
            goDayList.Add(item);
            UI.m_goDayList.Add(item.Node);
        }
    }
}
