using System.Globalization;
using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace tern.Game;

/// <summary>
/// Chains and a padlock over a locked box, with the matches it still takes. A button opens it at once for an ad.
/// </summary>
public sealed class SBoxLockView : PartSprite
{
    private const int OpenDelay = 500;
    private const float AdWidth = 84;
    private static readonly ILog logger = LogManager.GetLogger(typeof(SBoxLockView));
    private static readonly TextStyle CountLook = new() { Size = 62, Color = new Color(0x4A, 0x1F, 0x3A) };
    private static readonly TextStyle AdLook = new() { Size = 34, Outline = 3.5f, OutlineColor = new Color(0x3D, 0x1C, 0x80) };

    private readonly SBoxCtl box;
    private readonly ClipPlayer player;
    private readonly ScenePart lockPart;
    private readonly ScenePart buttonAd;
    private readonly TextBlock textCount = new() { Style = CountLook };
    private bool isWatching;

    internal SBoxLockView(SBoxCtl box, ClipFile clips) : base(clips)
    {
        this.box = box;
        player = new ClipPlayer(clips, this) { Target = this };
        (lockPart, buttonAd) = (this["transformLock"], this["btn_ad"]);
        this["text_count"].Label = textCount;
        this["ad_text"].Label = new TextBlock { Text = UiRoot.Current.Translate("bottom.free"), Style = AdLook, MaxWidth = AdWidth };
    }

    /// <summary>Stars of a match fly here.</summary>
    public Vector3 transformLock => PlaceOf(lockPart);

    public void InitAdButtonState() => buttonAd.Visible = SPlayer.Inst.CheckDailyAdConditions();

    public Task PlayLockHit() => player.Play("hit");

    public Task PlayLockOpen()
    {
        buttonAd.Visible = false;
        OnModifyLockTimes();
        return player.Play("open");
    }

    /// <summary>The disc has turned over: it shows what is left now.</summary>
    public void OnModifyLockTimes() => textCount.Text = box.LockTimes.ToString(CultureInfo.InvariantCulture);

    /// <summary>A press on the button; false when the point lies elsewhere.</summary>
    internal bool TryPress(Vector2 point)
    {
        // An item at work would let the clock run on under the ad.
        if (!buttonAd.Visible || isWatching || box.Game.IsLock) return false;
        var away = point - BoardSpace.ToScreen(PlaceOf(buttonAd));
        if (MathF.Abs(away.X) > buttonAd.Size.X / 2 || MathF.Abs(away.Y) > buttonAd.Size.Y / 2) return false;
        OnAd().Forget();
        return true;
    }

    protected override void OnAwake()
    {
        OnModifyLockTimes();
        InitAdButtonState();
        box.OnLockAdStatusChanged += InitAdButtonState;
    }

    protected override void OnDestroy() => box.OnLockAdStatusChanged -= InitAdButtonState;

    private async Task OnAd()
    {
        var (game, isPaused) = (box.Game, false);
        isWatching = true;
        try
        {
            await Tweens.Scale(buttonAd, 0.92f, 0.06f);
            _ = Tweens.Scale(buttonAd, 1, 0.18f, Ease.OutBack);
            isPaused = game.IsGameing;
            if (isPaused) game.Pause();
            if (!await game.Flow.WatchAd("adLevelUnlockBox")) return;
        }
        finally
        {
            if (isPaused) game.Resume();
            isWatching = false;
        }
        logger.Debug("OnAdSuccess");
        if (!await game.Flow.UnlockBox(box.logicUid)) return;
        await this.Delay(OpenDelay);
        await box.Unlock();
        if (!box.IsOver) game.OnAdUnlockBox();
    }
}
