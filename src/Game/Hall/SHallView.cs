using System.ComponentModel;
using System.Numerics;

namespace tern.Game;

/// <summary>
/// The hall, home between two levels: pages with their tabs, and on the main one the features around the way into the next
/// level. What it shows of a feature stands in that feature's row of <see cref="SHallFeatures"/>.
/// </summary>
public sealed partial class SHallView : SScreen<SUIHall>, IOfferDisplay
{
    private readonly List<SHallButton> buttons = [];
    private SHallPages pages = null!;
    private SItemCollectPanel hunt = null!;
    private SGainSparks homeDecorationEffect = null!;

    /// <summary>Where coins and lives don't go: what helps in a level lands on the way into the next one.</summary>
    public Vector2 PlayPoint => Main.m_buttonPlay.ScreenCenter;

    public Vector2 CollectPoint => hunt.Goal.ScreenCenter;

    public Vector2 HomePoint => Main.m_buttonHomeDecoration.ScreenCenter;

    private static SViewCtl Flow => SViewCtl.Inst;

    private static SPlayer Player => SPlayer.Inst;

    private SUIHallMain Main => UI.m_goMainInfo;

    /// <summary>The page in view: 0 shop, 1 lives, 2 main, 3 union, 4 ranks.</summary>
    public int GetPageIndex() => pages.Index;

    public void ScrollToPage(int aPageIndex, bool aIsMove) => pages.Scroll(aPageIndex, aIsMove);

    /// <summary>Something has changed that shall show at once, not with the next second.</summary>
    public void Refresh()
    {
        pages.Refresh();
        foreach (var button in buttons) button.Refresh();
        hunt.Refresh(!IsReturning && !SViewCtl.gainItemManage.IsFlying);
        if (!IsReturning) SlideBars();
    }

    void IOfferDisplay.RefreshOffers() => Refresh();

    /// <summary>What a guide of the hall points at.</summary>
    public UiNode? TargetOf(EGuideType aGuide) => aGuide switch
    {
        EGuideType.MainPlay => Main.m_buttonPlay,
        EGuideType.ItemCollect => Main.m_goItemCollect,
        _ => SHallFeatures.Find(aGuide) is { } row ? UI.Find(row.Button) : null,
    };

    /// <summary>Offers to double what is won, for an ad.</summary>
    public void ClickAd() => Flow.uiAd.Show();

    /// <summary>Something that helps in levels goes into the play button.</summary>
    public void PlayGainItemEffect()
    {
        SEffSound.Inst.PlayTogether(EEffSoundId.OverSettlementRewards);
        Main.ClipSet!.Play("goItemEffect").Forget();
        Main.ClipSet!["animationGainPlay"].Play("Gain").Forget();
    }

    public void PlayGainItemCollectEffect() => Main.ClipSet!["animatorItemCollect"].Play("Gain").Forget();

    public void ChangeItemCollect(int aCount, bool aIsFinish) => hunt.ChangeItemCollect(aIsFinish);

    /// <summary>A furniture point has arrived.</summary>
    public void PlayHomeDecorationEffect()
    {
        homeDecorationEffect.Play();
        SEffSound.Inst.PlayTogether(EEffSoundId.OverObtainGoldCoins);
        Main.m_buttonHomeDecoration.Pulse(1.2f).Forget();
    }

    protected internal override void OnCreate()
    {
        pages = new SHallPages(UI);
        hunt = new SItemCollectPanel(Main);
        homeDecorationEffect = new SGainSparks(Main.m_homeDecorationEffect);
        foreach (var row in SHallFeatures.All)
            if (Main.Find(row.Button) is SUIEventButton button) buttons.Add(new SHallButton(button, row, button.Parent != Main.m_goRightEvent));
        Main.m_buttonPlay.Command = new UiCommand(OnPlay);
    }

    protected internal override void OnShow()
    {
        Flow.ChangeConnectedState();
        if (Display.Exists) Display.Current.Surroundings.Show(Main.m_scene.Paint);
        pages.Scroll(SHallPages.Main, false);
        hasPressed = false;
        Gestures.Current.Pressed += OnPressed;
        Player.PropertyChanged += OnPlayerChanged;
        ShowLevel();
        Main.ClipSet!.Play("show").Forget();
        PlayBeginEffectV2().Forget();
        PrepareFeatures().Forget();
    }

    protected internal override void OnHide()
    {
        Gestures.Current.Pressed -= OnPressed;
        Player.PropertyChanged -= OnPlayerChanged;
        pages.Scroll(SHallPages.Main, false);
    }

    protected override void OnSecond()
    {
        Flow.ChangeConnectedState();
        foreach (var row in SHallFeatures.All)
            if (row.Tick != null && row.IsUnlocked) row.Tick();
        hunt.Tick();
        Refresh();
        // A contest may begin while the player stands here.
        if (GetPageIndex() == SHallPages.Main && Flow.IsHallAtRest) InitEventButtonEffect();
    }

    /// <summary>What the player may open next is made while they look at the hall, one thing after the other.</summary>
    private async Task PrepareFeatures()
    {
        while (IsReturning) await DelayFrame(1);
        await While(SGameStartWindow.Prepare());
        foreach (var row in SHallFeatures.All)
            if (row is { Prepare: { } prepare, IsActive: true }) await While(prepare());
    }

    private static void OnPlay()
    {
        Flow.GuideView.CloseGuideView(EGuideType.MainPlay);
        SGameStartWindow.Inst.Show();
    }

    /// <summary>A late login may bring another level, and testers choose theirs.</summary>
    private void OnPlayerChanged(object? sender, PropertyChangedEventArgs change)
    {
        if (change.PropertyName is nameof(SPlayer.WinLv) or nameof(SPlayer.LoopLv)) ShowLevel();
    }

    private void ShowLevel() => ShowLevel(Main.m_buttonPlay, Main.m_goPlay.Controller("difficulty"));

    /// <summary>Names the next level and how hard it is, on the hall's button or on one that lies over it.</summary>
    internal static void ShowLevel(UiButton aPlay, UiController aDifficulty)
    {
        var level = NextLevel;
        aPlay.Text = SLocalization.Inst.GetFormattedText("hall.level", level?.ShowId ?? Player.ShowLv);
        aDifficulty.SelectedIndex = Math.Clamp(level?.ShowDifficulty ?? 0, 0, 2);
    }

    /// <summary>None when the files of all levels are missing.</summary>
    private static SPlayLevel? NextLevel
    {
        get
        {
            try
            {
                return Player.GetNextLevel();
            }
            catch (InvalidDataException e)
            {
                logger.Error("There is no next level.", e);
                return null;
            }
        }
    }
}
