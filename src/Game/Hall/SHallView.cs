using System.Numerics;

namespace tern.Game;

/// <summary>The hall: what the player owns and the way into the next level.</summary>
public sealed class SHallView : SScreen<SUIHallPage>
{
    private const float CountSeconds = 0.6f;

    /// <summary>Coins that are still on their way to the counter.</summary>
    private int flyingCoins;

    public Vector2 CoinPoint => UI.m_coins.m_icon.ScreenCenter;

    public Vector2 LifePoint => UI.m_lives.m_icon.ScreenCenter;

    /// <summary>Where things go that have no counter here.</summary>
    public Vector2 ShopPoint => UI.m_scene.ScreenCenter;

    /// <summary>The coins have arrived.</summary>
    public void CountCoins()
    {
        var before = SPlayer.Inst.Coins - flyingCoins;
        flyingCoins = 0;
        SHallGains.Pop(UI.m_coins).Forget();
        _ = Tweens.Value(this, before, SPlayer.Inst.Coins, CountSeconds, static (hall, coins) => hall.WriteCoins((int)coins), Ease.OutQuad);
    }

    protected internal override void OnCreate()
    {
        UI.m_buttonPlay.Command = new UiCommand(SGameStartWindow.Inst.Show);
        SViewCtl.Inst.gainItemManage = new SHallGains(this);
    }

    protected internal override void OnShow()
    {
        var gains = SViewCtl.Inst.TakeGainRewards();
        flyingCoins = gains.Where(static reward => reward.IsCoin).Sum(static reward => reward.Amount);
        if (gains.Count > 0) SViewCtl.Inst.addHallGainRewards(gains, UI.m_buttonPlay.ScreenCenter);
    }

    protected internal override void OnDestroy() => Tweens.Kill(this);

    protected override void OnSecond()
    {
        var player = SPlayer.Inst;
        if (!Tweens.IsRunning(this)) WriteCoins(player.Coins - flyingCoins);
        UI.m_livesCount.Text = $"{player.Life}";
        UI.m_lives.Text = player.Life >= player.TotalLifeMax ? SLocalization.Inst.GetText("halltop.max") : SViewCtl.GetFormatBuffTime(player.NextLiftDuration);
        UI.m_buttonPlay.Text = SLocalization.Inst.GetFormattedText("hall.level", player.ShowLv);
    }

    private void WriteCoins(int coins) => UI.m_coins.Text = coins.ToString("N0", SLocalization.Inst.CultureInfo);
}
