using System.Numerics;

namespace tern.Game;

/// <summary>The player's coins, shown for as long as some fly to them where the hall's own counter cannot be seen.</summary>
internal sealed class SPurse(SUICounter aUi)
{
    private const float FadeSeconds = 0.15f;
    private const float Pulse = 1.3f;

    /// <summary>Long enough to read the sum.</summary>
    private const int Pause = 250;

    private int coins;
    private int visits;

    public Vector2 Point => aUi.m_icon.ScreenCenter;

    /// <param name="aAwaited">Coins that the player has already, and shall yet see arriving.</param>
    public void Open(int aAwaited)
    {
        visits++;
        coins = Math.Max(SPlayer.Inst.Coins - aAwaited, 0);
        Show();
        _ = Fade(1);
    }

    public void Add(int aCoins)
    {
        coins += aCoins;
        Show();
        SEffSound.Inst.PlayTogether(EEffSoundId.OverObtainGoldCoins);
        aUi.m_icon.Pulse(Pulse).Forget();
    }

    public async Task Close()
    {
        var visit = visits;
        await STask.Delay(Pause);
        // More coins may be on their way by now.
        if (visit == visits) await Fade(0);
    }

    private void Show() => aUi.Text = coins.ToString("N0", SLocalization.Inst.CultureInfo);

    private Tween Fade(float to)
    {
        Tweens.Kill(this);
        return Tweens.Value(this, aUi.Alpha, to, FadeSeconds, (_, now) => aUi.Alpha = now, Ease.Linear);
    }
}
