using System.ComponentModel;
using System.Numerics;

namespace tern.Game;

/// <summary>The bar over the hall's pages: player, coins, lives, settings.</summary>
public sealed class SHallTopView : SScreen<SUIHallTop>
{
    private const string Heart = "icons/icons/icon_heart";
    private const string LimitlessHeart = "icons/icons/icon_heartinfi";
    private const float Pulse = 1.3f;

    private SGainSparks sparks = null!;

    public Vector2 CoinPoint => UI.m_goCoin.m_icon.ScreenCenter;

    public Vector2 LifePoint => UI.m_goLife.m_icon.ScreenCenter;

    private static SHallTopViewModel Model => SUICtl.Inst.HallTopViewModel;

    private static SPlayer Player => SPlayer.Inst;

    private static SViewCtl Flow => SViewCtl.Inst;

    public int GetCoin() => Model.Coins;

    /// <summary>What is left of unlimited lives, when the next one comes, or that all are there.</summary>
    public static string GetLifeStatus()
    {
        if (Model.IsLifeBuff) return SViewCtl.GetFormatBuffTime((int)(Model.LifeBuffEndAt - STime.NowAt()));
        return Player.Life >= Player.TotalLifeMax ? SLocalization.Inst.GetText("halltop.max") : SUtil.FormatCountdown(Player.NextLiftDuration);
    }

    public void ChangeHead() => SViewCtl.LoadHeadImageByUid(UI.m_buttonUserInfo.m_icon, Player.Avatar);

    /// <summary>Coins have arrived, or were spent when the number is negative.</summary>
    public void PlayCoinsEffect(int aAddCount)
    {
        Model.AddCoins(aAddCount);
        sparks.Play();
        SEffSound.Inst.PlayTogether(EEffSoundId.OverObtainGoldCoins);
        UI.m_goCoin.m_icon.Pulse(Pulse).Forget();
    }

    /// <summary>Lives have arrived, or with 0 a time of unlimited ones.</summary>
    public void PlayLifeEffect(int aAddCount)
    {
        Model.AddLife(aAddCount);
        if (aAddCount == 0) SEffSound.Inst.PlayTogether(EEffSoundId.OverSettlementRewards);
        UpDateLife(UI.m_goLife, UI.m_textLife);
        UI.m_goLife.m_icon.Pulse(Pulse).Forget();
    }

    /// <summary>Shows how many answers of the support wait; none hides the badge.</summary>
    public void OnNewFeedbackMessages(int aNewMessageCount)
    {
        UI.m_goFeedTip.Visible = aNewMessageCount > 0;
        UI.m_goFeedTip.Text = $"{aNewMessageCount}";
    }

    protected internal override void OnCreate()
    {
        sparks = new SGainSparks(UI.m_goEffectList);
        UI.m_goCoin.m_more.Command = new UiCommand(static () => Flow.HallView.ScrollToPage(SHallPages.Shop, true));
        UI.m_goLife.m_more.Command = new UiCommand(Flow.uiLifeSupplement.Show);
        UI.m_buttonSetting.Command = new UiCommand(Flow.uiSetting.Show);
        UI.m_buttonUserInfo.Command = new UiCommand(Flow.uiUserInfo.Show);
        Model.PropertyChanged += (_, change) =>
        {
            if (change.PropertyName == nameof(SHallTopViewModel.Coins)) ShowCoins();
        };
        ShowCoins();
    }

    protected internal override void OnShow()
    {
        ChangeHead();
        Player.PropertyChanged += OnPlayerChanged;
    }

    protected internal override void OnHide() => Player.PropertyChanged -= OnPlayerChanged;

    protected override void OnSecond()
    {
        // What has been read meanwhile is not announced.
        OnNewFeedbackMessages(SFeedback.Inst.NewMessageCount);
        Model.Follow(Flow.IsHallAtRest);
        UpDateLife(UI.m_goLife, UI.m_textLife);
    }

    private void OnPlayerChanged(object? sender, PropertyChangedEventArgs change)
    {
        if (change.PropertyName == nameof(SPlayer.Avatar)) ChangeHead();
        if (change.PropertyName == nameof(SPlayer.Coins)) Model.Follow();
    }

    private void ShowCoins() => ShowCoins(UI.m_goCoin);

    /// <param name="aCounter">This bar's, or the one of a shop that lies over everything.</param>
    internal static void ShowCoins(SUICounter aCounter) => aCounter.Text = Model.Coins.ToString("N0", SLocalization.Inst.CultureInfo);

    /// <param name="aCounter">This bar's, or one that lies over it.</param>
    /// <param name="aLife">The number in its heart.</param>
    internal static void UpDateLife(SUICounter aCounter, UiText aLife)
    {
        aCounter.m_icon.Picture = Model.IsLifeBuff ? LimitlessHeart : Heart;
        aLife.Text = Model.IsLifeBuff ? "" : $"{Model.Life}";
        aCounter.Text = GetLifeStatus();
        // Full lives need no more.
        aCounter.m_has.Set(!Model.IsLifeBuff && Player.Life < Player.TotalLifeMax);
    }
}
