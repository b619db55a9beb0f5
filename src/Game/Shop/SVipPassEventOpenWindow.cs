namespace tern.Game;

/// <summary>The days of the running VIP pass, whose gifts are fetched here.</summary>
public sealed class SVipPassEventOpenWindow : SDialog<SVipPassEventOpenWindow, SUIVipPassDays>
{
    private const int PerLine = 3;

    private readonly List<SVipPassEventItem> goDayList = [];

    private static SVipPassEvent Pass => SVipPassEvent.Inst;

    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_buttonClose.Command = new UiCommand(Hide);
    }

    protected override void OnBeforeShow()
    {
        if (goDayList.Count != Pass.Config.DayCount) MakeDays(Pass.Config.DayCount);
        foreach (var day in goDayList) day.Refresh();
    }

    /// <summary>Days that nobody has fetched outlast the pass.</summary>
    protected override void OnSecond() => UI.m_textTime.Text = Pass.EndAt > STime.ServerNowAt()
        ? SLocalization.Inst.GetFormattedText("vip.time", Math.Min(Pass.CurrentDayIndex() + 1, Pass.Config.DayCount))
        : SLocalization.Inst.GetText("event.finish");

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
