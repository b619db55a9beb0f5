namespace tern.Game;

/// <summary>
/// Before a level: its number and difficulty, the boosters to take along, and what is going on around it. All screens that
/// lead to a level show it.
/// </summary>
public sealed partial class SGameStartWindow : SDialog<SGameStartWindow, SUIGameStart>
{
    private const int TracksChangeEvery = 5;

    private readonly UiGate gate = new();
    private SBoosterButton item1 = null!;
    private SBoosterButton item2 = null!;
    private SPlayLevel level = null!;
    private bool isGuideItem1;
    private bool isGuideItem2;

    private SUIGameStartMainView View => UI.m_MainView;

    private static SViewCtl Flow => SViewCtl.Inst;

    private static SLocalization Texts => SLocalization.Inst;

    public void RefreshItem1View() => item1.Refresh(level.ShowId, isGuideItem1);

    public void RefreshItem2View() => item2.Refresh(level.ShowId, isGuideItem2);

    /// <summary>The player has bought a booster from here: it comes along.</summary>
    public void SetItemSelectState(EItemId aItemId)
    {
        RefreshItem1View();
        RefreshItem2View();
        if (aItemId == EItemId.InitCardChange) item1.Selected = true;
        if (aItemId == EItemId.InitTimeAdd) item2.Selected = true;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        item1 = new SBoosterButton(View.m_btn_item_1, SBoosterSlot.CardChange, Buy);
        item2 = new SBoosterButton(View.m_btn_item_2, SBoosterSlot.TimeAdd, Buy);
        var play = new UiCommand(() => GameBegin(false), gate);
        foreach (var button in (UiButton[])[View.m_btn_start, View.m_btnHard, View.m_btnHardTheme, View.m_button_play]) button.Command = play;
        View.m_btn_ad.Command = new UiCommand(OnAdBegin, gate);
        View.m_btn_close.Command = new UiCommand(Close, gate);
        View.m_go_win_info.m_btn_info.Click += ShowHelp;
        View.m_button_info.Click += ShowHelp;
        View.m_btnGuide.Click += OnGuide;
        View.m_go_hard_tip.m_button_continue.Click += OnGuide;
        CreatePanels();
    }

    protected override void OnBeforeShow()
    {
        // Read before this show can count them as done.
        isGuideItem1 = SClientCfg.Inst.IsGuided(EGuideType.InitCardChange);
        isGuideItem2 = SClientCfg.Inst.IsGuided(EGuideType.InitTimeAdd);
        Flow.ClearHallWinReward();
        // Who goes from level to level never looks into the hall.
        Flow.CheckItemCollect();
        level = SPlayer.Inst.GetNextLevel();
        var hard = level.ShowDifficulty > 0;
        View.m_isitemad.SelectedIndex = (hard ? level.EnableLevelThemeCollectPackage ? 4 : 2 : 0)
            + (SPlayer.Inst.CheckDailyGameStartConditions() ? 1 : 0);
        RefreshTitle(View.m_go_title, level);
        RefreshPanels();
        ShowDueGuide();
    }

    protected override void OnSecond()
    {
        RefreshItem1View();
        RefreshItem2View();
        View.m_text_info.Visible = item1.IsOpen || item2.IsOpen;
        buff.RefreshBuff();
        RefreshEvent();
    }

    protected override void OnClose() => Streak.ClipSet![null].Stop();

    internal static EBgmSoundId TrackOf(SPlayLevel level) => level.ShowId / TracksChangeEvery % 2 == 0 ? EBgmSoundId.Level : EBgmSoundId.Level1;

    internal static void RefreshTitle(SUIGoTitle title, SPlayLevel level)
    {
        title.m_text_title.Text = Texts.GetFormattedText("gamestart.title", level.ShowId);
        title.m_state.SelectedIndex = level.ShowDifficulty > 0 ? 2 : 0;
        title.m_text_hard.SetKey(level.ShowDifficulty > 1 ? "hall.veryhard" : "hall.hard");
    }

    private void Buy(EItemId item) => SItemBuyView.Open(item, SetItemSelectState);

    private async Task OnAdBegin()
    {
        if (!SLevelEntry.CheckLife()) return;
        if ((await Flow.ShowRewardedAd("adLevelStart")).Code == EShowRewardedAdCode.ReceivedReward) await GameBegin(true);
    }

    private async Task GameBegin(bool aAd)
    {
        View.m_isguide.SelectedIndex = 0;
        // Without a life the window stays under the offer of new ones.
        if (!SLevelEntry.CheckLife()) return;
        var next = level;
        // The doors close over the window as it stands.
        EnterAnimation?.Stop();
        if (await SLevelEntry.Open(next, new SLevelBaggage(item1.Selected, item2.Selected, aAd), () => Hide(true))) SBgmSound.Inst.Play(TrackOf(next));
    }

    private void Close()
    {
        Hide();
        ReturnToHall();
    }

    /// <summary>After a level the way leads on into the hall, which shows what was won.</summary>
    internal static void ReturnToHall()
    {
        if (Flow.uiHall.Active) return;
        Flow.AddGainReward();
        Flow.CloseGame();
    }

    private void ShowHelp()
    {
        View.m_isguide.SelectedIndex = 0;
        SGameWinHelpWindow.Open().Forget();
    }
}
