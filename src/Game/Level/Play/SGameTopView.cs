using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace tern.Game;

/// <summary>The bar over the board: player, level, countdown, power gauge and what is being collected.</summary>
public sealed partial class SGameTopView : SScreen<SUILevelTop>
{
    private const string ClockIcon = "ui/images/icons/icon_clock";
    private const string FreezeIcon = "ui/images/icons/icon_freeze";
    private const string Trophy = "trophy";
    private const int PopupMilliseconds = 3000;

    private SPlayLevel? playLevel;
    private (int Time, int Lock) written = (-1, -1);
    private int popups;

    public SGameTopViewModel ViewModel { get; private set; } = null!;

    /// <summary>Where power flies to.</summary>
    public Vector2 PowerPoint => UI.m_transformPos.ScreenCenter;

    /// <summary>Where collected cards fly to.</summary>
    public Vector2 CollectPoint => UI.m_imageItemCollectIcon.ScreenCenter;

    public string GetShowLv() => playLevel == null ? "" : SLocalization.Inst.GetFormattedText("gametop.lv", playLevel.ShowId);

    public void ChangeHead() => SViewCtl.LoadHeadImageByUid(UI.m_imageHead, SPlayer.Inst.Avatar);

    /// <summary>Tints the countdown; white gives it its own colour.</summary>
    public void ChangeGameTimeColor(Color aColor)
    {
        UI.m_textTime.Tint = aColor;
        beginTime = TimeLeft;
    }

    /// <summary>The clock stands still.</summary>
    public void ChangeFrozen() => UI.m_imageTime.Picture = FreezeIcon;

    public void EndFrozen()
    {
        UI.m_textTime.Tint = Color.White;
        UI.m_imageTime.Picture = ClockIcon;
    }

    /// <summary>Tells for a moment what the gauge is good for.</summary>
    public void OpenPopup() => ShowPopup(++popups).Forget();

    protected internal override void OnCreate()
    {
        ViewModel = new SGameTopViewModel(this);
        SBoardView.Current.Screen = new SLevelScreen(this);
        UI.m_buttonPause.Command = ViewModel.ClickPause;
        UI.m_buttonHead.Command = ViewModel.ClickHead;
        UI.m_buttonPopup.Command = ViewModel.ClickPopup;
        UI.m_buttonSwitchWall.Command = ViewModel.ClickSwitchWall;
        UI.m_textAddTimeEffect.Text = UI.m_textPopupAddTime.Text = UI.m_textAddTime.Text = $"+{SServerConfig.Inst.GamePowerSkillAddTime}s";
        UI.m_sliderAddTime.Max = SGame.PowerMax;
        UI.ClipSet!.Raised += (operation, _) =>
        {
            if (operation == "GameTopAddTimeEnd") PlayAddTimeEnd().Forget();
        };
    }

    /// <summary>Every attempt begins with a fresh bar. Only the seconds that the ready animation is about to count stay announced.</summary>
    protected internal override void OnShow()
    {
        playLevel = null;
        timeText = TimeText.Level;
        ResetGain();
        EndFrozen();
        ChangeHead();
        UI.m_goPopupBg.Visible = false;
        UI.m_buttonSwitchWall.Visible = STester.Inst.EnableTester;
        EachFrame(OnFrame);
        OnFrame();
    }

    private void OnFrame()
    {
        if (!SGame.Exist() || SGame.Inst.PlayLevel is not { } level) return;
        if (level != playLevel) InitPlayerLevel(level);
        RefreshTime();
    }

    private void InitPlayerLevel(SPlayLevel level)
    {
        playLevel = level;
        UI.m_textLv.Text = GetShowLv();
        // Who learns the game is not tempted to leave it.
        UI.m_buttonPause.Visible = level.ShowId >= 2;
        UI.m_goHard.Visible = level.ShowDifficulty > 0;
        UI.m_goHard.Controller("level").SelectedPage = level.ShowDifficulty > 1 ? SUILevelTop.goHard_level_very : SUILevelTop.goHard_level_hard;
        UI.m_textHard.SetKey(level.ShowDifficulty > 1 ? "hall.veryhard" : "hall.hard");
        UI.m_goItemCollect.Visible = level.EventCard != null;
        if (level.EventCard is not { } card) return;
        UI.m_imageItemCollectIcon.Picture = UI.m_imageItemCollectEffectIcon.Picture =
            SViewCtl.GetImagePath(new SRewardCollectEventItem(card.name == Trophy ? 0 : 1, 1));
        UI.m_textItemCollectCount.Text = $"{SGame.Inst.CollectCount}";
    }

    /// <summary>Writes a time, and on its icon the seconds for which the clock stands still.</summary>
    private void WriteTime(int time, int locked = 0)
    {
        if (written == (time, locked)) return;
        UI.m_frozen.Set(locked > 0);
        written = (time, locked);
        UI.m_textTime.Text = STime.Sec2hms(time);
        UI.m_textFrozen.Text = $"{locked}";
    }

    private async Task ShowPopup(int number)
    {
        UI.m_goPopupBg.Visible = true;
        await Delay(PopupMilliseconds);
        if (number == popups) UI.m_goPopupBg.Visible = false;
    }
}
