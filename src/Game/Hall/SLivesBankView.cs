namespace tern.Game;

/// <summary>The hall's page of free lives. With the card album its tab makes room for that.</summary>
public sealed class SLivesBankView : SScreen<SUILivesBank>
{
    public static readonly SHallFeature Row = new("toggleTask", EGuideType.Normal)
    {
        Page = static flow => flow.uiTask,
        Prepare = static () => SViewCtl.Inst.uiTask.Prepare<SUILivesBank>(),
        IsOpen = static () => SHallFeatures.Find(EGuideType.ThemeShow) is not { IsActive: true },
        Badge = static () => SPlayer.Inst.Union == null ? null : SHallFeature.Count(SPlayer.Inst.FreeLife),
    };

    private const string Heart = "icons/icons/icon_heart";
    private const string LimitlessHeart = "icons/icons/icon_heartinfi";

    private SFreeLifeList lives = null!;

    protected internal override void OnCreate()
    {
        lives = new SFreeLifeList(UI.m_goListView, ShowCount);
        UI.m_buttonAsk.Command = new UiCommand(static () => SViewCtl.Inst.HallView.ScrollToPage(SHallPages.Union, true));
    }

    protected internal override void OnShow()
    {
        lives.Refresh();
        UI.m_buttonAsk.Visible = SHallFeatures.FindButton("toggleGuild") != null;
    }

    protected override void OnSecond()
    {
        lives.Follow();
        var isLimitless = SPlayer.Inst.IsBuffActivate(EBuffId.LifeLimitless);
        UI.m_heart.Picture = isLimitless ? LimitlessHeart : Heart;
        UI.m_textLifeCount.Text = isLimitless ? "" : $"{SPlayer.Inst.Life}";
        UI.m_textTime.Text = SHallTopView.GetLifeStatus();
    }

    private void ShowCount()
    {
        UI.m_list.Set(lives.Count > 0);
        UI.m_textCountTitle.Text = SLocalization.Inst.GetFormattedText("lifebank.count", lives.Count);
    }
}
