using Microsoft.Xna.Framework;

namespace tern.Game;

/// <summary>
/// Asks before a level ends without a win: page by page it shows what would be lost. After a lost level it also offers to
/// go on, for coins or an ad.
/// </summary>
public sealed class SQuitDeclareView : SScreen<SUILevelQuit>
{
    private const int Quit = 0;
    private const int TimeOver = 1;
    private const int Impasse = 2;
    private const float PageWidth = 1080;
    private const float PageSeconds = 0.3f;
    private const int StreakLength = 3;
    private const int CupSteps = 5;
    private const int DotSize = 24;

    private static readonly Color dim = new(0.3f, 0.3f, 0.3f, 1);

    private readonly List<UiComponent> pages = [];
    private UiCommand back = null!;
    private UiCommand turn = null!;
    private UiCommand leave = null!;
    private string levelPlayEffect = "";

    /// <summary>0: the player wants to leave, 1: the time is over, 2: nothing fits any more.</summary>
    public int viewState { get; private set; }

    public int pageIndex { get; private set; }

    public int pageMax => pages.Count;

    private static SViewCtl Flow => SViewCtl.Inst;

    private static SGame Game => SGame.Inst;

    /// <summary>Where the strip of pages lies while a page is shown.</summary>
    public static float GetPagePosX(int aPageIndex) => -PageWidth * aPageIndex;

    /// <summary>Asks before a level ends without a win.</summary>
    /// <param name="aState">0: the player wants to leave, 1: the time is over, 2: nothing fits any more.</param>
    public static void Open(int aState)
    {
        Flow.QuitDeclareView.InitView(aState);
        Flow.uiQuitDeclare.Show();
    }

    /// <summary>Fills the dialog before it can be touched.</summary>
    private void InitView(int aState)
    {
        logger.DebugFormat("InitView: {0}", aState);
        viewState = aState;
        pageIndex = 0;
        levelPlayEffect = "";
        pages.Clear();
        foreach (var page in (UiComponent[])[UI.m_goGain1, UI.m_goGain2, UI.m_goGain3, UI.m_goLife]) page.Visible = false;
        Tweens.Kill(UI.m_goQuitInfo);
        UI.m_goQuitInfo.X = GetPagePosX(0);

        // Of a daily challenge only its day is at stake.
        var challenge = Game.PlayLevel!.IsChallenge;
        UI.m_goLife.Controller("stake").Set(challenge);
        var cup = !challenge && AddGains();
        // A life comes last. Whoever began the level with unlimited ones loses none.
        var free = !challenge && Game.PlayLevel.IsBuffEnable(EBuffId.LifeLimitless);
        if (aState != Quit && !free || pages.Count == 0) AddPage(UI.m_goLife);
        ShowOffer();
        Arrange(cup);
        ShowWay();
    }

    protected internal override void OnCreate()
    {
        var gate = new UiGate();
        back = new UiCommand(OnButtonCloseClick, gate);
        turn = new UiCommand(OnButtonQuitClick, gate);
        leave = new UiCommand(OnButtonQuitClick, gate) { MustBeRead = true };
        foreach (var (button, revive, isAd) in new[]
        {
            (UI.m_buttonBuyTime, SRevive.Time, false), (UI.m_buttonTimeAd, SRevive.Time, true),
            (UI.m_buttonBuyItem, SRevive.Shuffle, false), (UI.m_buttonItemAd, SRevive.Shuffle, true),
        }) button.Command = new UiCommand(() => Revive(revive, isAd), gate) { MustBeRead = true };
    }

    protected internal override void OnShow()
    {
        UI.m_show.Play().Forget();
        PlayCup();
        if (viewState == Quit) return;
        SEffSound.Inst.Play(EEffSoundId.OverFailureSoundEffect);
        SEffSound.Inst.Play(EEffSoundId.OverFailedWindowOpening);
    }

    private void AddPage(UiComponent page)
    {
        page.X = PageWidth * pages.Count;
        page.Visible = true;
        pages.Add(page);
    }

    /// <summary>Adds what a win would bring; true when a cup is among it.</summary>
    private bool AddGains()
    {
        AddGains(UI.m_goGain1, UI.m_goGain1ItemInfo, SLevelStakes.OfLevel(Game));
        AddGains(UI.m_goGain2, UI.m_goGain2ItemInfo, SLevelStakes.OfEvents());
        if (Game.Lv == 1) Flow.GuideView.CloseFristHand();
        if (Game.Lv == 2) Flow.GuideView.OnButtonBack();
        var streak = ShowStreak();
        var cup = ShowCup();
        if (streak || cup) AddPage(UI.m_goGain3);
        return cup;
    }

    private void AddGains(UiComponent page, UiComponent cells, List<SReward> rewards)
    {
        cells.RemoveAll();
        foreach (var reward in rewards)
        {
            var cell = SUIQuitCell.CreateInstance()!;
            cell.m_imageIcon.Picture = SViewCtl.GetImagePath(reward);
            cell.m_textCount.Text = SAmount.Of(reward, "+");
            cells.Add(cell);
        }
        if (rewards.Count > 0) AddPage(page);
    }

    /// <summary>The wins in a row that would end, once the player's levels count them.</summary>
    private bool ShowStreak()
    {
        var locked = SGameConfig.Inst.WinStreakUnlockConditions is [var first, ..] && Game.Lv < first.Value;
        UI.m_chain.Visible = !locked;
        if (locked) return false;
        var lit = Math.Min(SPlayer.Inst.WinStreak, StreakLength - 1) + 1;
        UiImage[] flames = [UI.m_imageWin1, UI.m_imageWin2, UI.m_imageWin3];
        UiImage[] lights = [UI.m_goWin1Effect, UI.m_goWin2Effect, UI.m_goWin3Effect];
        for (var i = 0; i < StreakLength; i++)
        {
            flames[i].Tint = i < lit ? Color.White : dim;
            lights[i].Visible = i == lit - 1;
        }
        return true;
    }

    private bool ShowCup()
    {
        var cup = SLevelSettlement.Find<IStreakCup>();
        UI.m_goLevel.Visible = UI.m_textLevelInfo.Visible = cup != null;
        if (cup == null) return false;
        UiText[] steps = [UI.m_textLv1, UI.m_textLv2, UI.m_textLv3, UI.m_textLv4, UI.m_textLv5];
        for (var i = 0; i < CupSteps; i++) steps[i].Text = $"x{cup.Multiples[i]}";
        levelPlayEffect = $"Select{Math.Min(cup.WinStreak + 1, CupSteps)}";
        return true;
    }

    private void ShowOffer()
    {
        UI.m_state.SelectedIndex = viewState;
        UI.m_title.Text = SLocalization.Inst.GetText(viewState switch
        {
            TimeOver => "gameloss.title",
            Impasse => "gameimpasse.title",
            _ => "quitdeciare.title",
        });
        UI.m_ad.Set(SPlayer.Inst.CheckDailyAdConditions());
        UI.m_textButtonBuyTime.Text = $"{SRevive.Time.Price}";
        UI.m_textButtonBuyItem.Text = $"{SRevive.Shuffle.Price}";
    }

    /// <summary>The window is as high as its pages and its buttons, and stands in the middle.</summary>
    private void Arrange(bool cup)
    {
        const float Head = 84;
        const float Low = 380;
        const float High = 820;
        var view = cup ? High : Low;
        var foot = viewState == Quit ? 270 : UI.m_ad.SelectedIndex == 1 ? 530 : 330;
        var height = Head + view + 18 + foot;
        var top = (UI.Height - height) / 2 + (viewState == Quit ? 0 : 60);
        UI.m_panel.SetPosition(UI.m_panel.X, top);
        UI.m_panel.Height = height;
        UI.m_head.Y = top;
        UI.m_view.Y = top + Head;
        UI.m_view.Height = view;
        UI.m_foot.Y = top + Head + view + 18;
    }

    /// <summary>Points out the step of the streak cup, once its page is there.</summary>
    private void PlayCup()
    {
        if (pages[pageIndex] == UI.m_goGain3 && levelPlayEffect.Length > 0) UI.ClipSet?.Play(levelPlayEffect).Forget();
    }

    /// <summary>Only the last page gives the level up. From one that is lost no way leads back.</summary>
    private void ShowWay()
    {
        UI.m_buttonQuit.Command = pageIndex < pageMax - 1 ? turn : leave;
        UI.m_buttonClose.Command = viewState == Quit ? back : UI.m_buttonQuit.Command;
        ShowDots();
    }

    private void ShowDots()
    {
        UI.m_dots.RemoveAll();
        for (var i = 0; pages.Count > 1 && i < pages.Count; i++)
        {
            var dot = new UiImage { Picture = "ui/badge_red", Alpha = i == pageIndex ? 1 : 0.3f };
            dot.SetSize(DotSize, DotSize);
            UI.m_dots.Add(dot);
        }
    }

    private void OnButtonCloseClick()
    {
        Root.Hide();
        Game.Resume();
    }

    private void OnButtonQuitClick()
    {
        if (pageIndex >= pageMax - 1)
        {
            SLevelEnd.GiveUp();
            return;
        }
        pageIndex++;
        ShowWay();
        Tweens.Kill(UI.m_goQuitInfo);
        Tweens.Value(UI.m_goQuitInfo, UI.m_goQuitInfo.X, GetPagePosX(pageIndex), PageSeconds, static (strip, x) => strip.X = x, Ease.OutCubic);
        PlayCup();
    }

    /// <summary>Goes on with the level. Nothing is spent unless it does.</summary>
    private async Task Revive(SRevive aRevive, bool aAd)
    {
        if (!Game.CanUse(aRevive.Item)) return;
        if (!aAd && SPlayer.Inst.Coins < aRevive.Price)
        {
            Flow.uiShopShow.Show();
            return;
        }
        if (aAd && (await Flow.ShowRewardedAd(aRevive.AdPlace)).Code != EShowRewardedAdCode.ReceivedReward) return;
        if (!aRevive.Pay(aAd, aAd ? 0 : aRevive.Price)) return;
        Root.Hide();
        await aRevive.Use(aAd);
    }
}
