using System.Numerics;

namespace tern.Game;

// How the countdown gets more time: from a full gauge while it runs, and from what the player starts with.
public sealed partial class SGameTopView
{
    private const float GaugeSeconds = 0.3f;
    private const float GaugeFollow = 6;
    private const float PopSeconds = 0.2f;
    private const float CountSeconds = 2;
    private const float StartCountSeconds = 0.5f;
    private const int FlyDelay = 1000;

    /// <summary>So many seconds after a gain its effects must have come to the clock.</summary>
    private const int LongestGain = 8;

    private TimeText timeText;
    private bool isPlayBeginAddTime;
    private float beginTime;
    private int gainSeconds;
    private int lastLeft;
    private int playEggEffectIndex;

    /// <summary>What the countdown shows.</summary>
    private enum TimeText
    {
        /// <summary>The time of the level.</summary>
        Level,

        /// <summary>The time as it was before a gain, which is still on its way to the clock.</summary>
        BeforeGain,

        /// <summary>It counts up to the time with the gain.</summary>
        CountingUp,
    }

    private static int TimeLeft => SGame.Exist() ? SGame.Inst.TimeLeft : 0;

    /// <summary>A match has filled the gauge further.</summary>
    public async Task PlayAddTimeUiEffect()
    {
        var gauge = UI.m_sliderAddTime;
        Tweens.Kill(gauge);
        UI.m_goAddEffect.Visible = UI.m_goAddFullEffect.Visible = UI.m_goAddEndEffect.Visible = false;
        Pop(UI.m_imageAddTime).Forget();
        UI.m_imageMoveTime.Alpha = 1;
        var power = SGame.Inst.Power;
        // The level has emptied a full gauge at once; the player sees it full first.
        var isFull = gauge.Value > power + SServerConfig.Inst.GamePowerAddUnit;
        await While(MoveGauge(isFull ? gauge.Max : power, GaugeSeconds, Ease.OutQuart).Done);
        (isFull ? UI.m_goAddFullEffect : UI.m_goAddEffect).Visible = true;
        _ = Tweens.Fade(UI.m_imageMoveTime, 0, PopSeconds);
        if (!isFull || gauge.Value < gauge.Max) return;
        gauge.Value = 0;
        _ = MoveGauge(SGame.Inst.Power, GaugeSeconds, Ease.OutQuart);
        await SendSeconds();
    }

    /// <summary>The seconds of a full gauge have reached the clock.</summary>
    public async Task PlayAddTimeEnd()
    {
        UI.m_goAddEndEffect.Visible = true;
        await While(Pop(UI.m_imageTime));
        UI.ClipSet!["animatorTime"].Play("Wait").Forget();
        UI.ClipSet["animatorBox"].Play("Wait").Forget();
        SEffSound.Inst.Play(EEffSoundId.ReadyTimeItem3);
        timeText = TimeText.CountingUp;
        Tweens.Kill(this);
        await While(Tweens.Value(this, beginTime, TimeLeft, CountSeconds, static (view, time) => view.CountUp(time), Ease.Linear).Done);
        EndGameAddTime();
    }

    /// <summary>The ready animation brings seconds: until they arrive the countdown is its own.</summary>
    public void BeginPlayBeginAddTimeEffect(int aConfTime)
    {
        isPlayBeginAddTime = true;
        WriteTime(aConfTime);
    }

    /// <summary>Counts from the time of the level up to that with all that the player brings along.</summary>
    public async Task PlayBeginAddTimeEffect(int aConfTime, int aWinStreakTime, int aItemTime)
    {
        try
        {
            UI.m_goAddEndEffect.Visible = true;
            await Pop(UI.m_imageTime);
            await Tweens.Value(this, aConfTime, aConfTime + aWinStreakTime + aItemTime, StartCountSeconds,
                static (view, time) => view.WriteTime((int)time), Ease.Linear);
            UI.m_goAddEndEffect.Visible = false;
        }
        finally
        {
            isPlayBeginAddTime = false;
            EndGameAddTime();
        }
    }

    /// <summary>A collected card has reached its counter.</summary>
    public void ChangeItemCollectValue()
    {
        UI.m_textItemCollectCount.Text = $"{SGame.Inst.CollectCount}";
        UiNode[] effects = [UI.m_goEggEffect1, UI.m_goEggEffect2, UI.m_goEggEffect3];
        foreach (var effect in effects) effect.Visible = false;
        effects[playEggEffectIndex].Visible = true;
        UI.ClipSet!.Play(effects[playEggEffectIndex].Name).Forget();
        playEggEffectIndex = (playEggEffectIndex + 1) % effects.Length;
        var ghost = UI.m_imageItemCollectEffectIcon;
        Tweens.Kill(ghost);
        (ghost.Alpha, ghost.Scale) = (0.7f, Vector2.One);
        _ = Tweens.Fade(ghost, 0, 0.5f);
        _ = Tweens.Scale(ghost, 2.5f, 1);
    }

    private void ResetGain()
    {
        Tweens.Kill(UI.m_sliderAddTime);
        if (!isPlayBeginAddTime) Tweens.Kill(this);
        UI.m_sliderAddTime.Value = 0;
        UI.m_imageMoveTime.Alpha = 0;
        UI.m_textAddTime.Visible = false;
        UI.m_goAddEffect.Visible = UI.m_goAddFullEffect.Visible = UI.m_goAddEndEffect.Visible = false;
        playEggEffectIndex = 0;
        beginTime = TimeLeft;
    }

    /// <summary>Lets the text follow the level, second by second as the level counts them.</summary>
    private void RefreshTime()
    {
        var game = SGame.Inst;
        FollowPower(game.Power);
        if (isPlayBeginAddTime || timeText == TimeText.CountingUp) return;
        var left = game.TimeLeft;
        if (timeText == TimeText.BeforeGain)
        {
            if (left == lastLeft) return;
            lastLeft = left;
            beginTime = Math.Max(beginTime - 1, 0);
            WriteTime((int)beginTime);
            if (++gainSeconds > LongestGain) EndGameAddTime();
        }
        else if (game.IsPlaying && beginTime > 0 && left > beginTime + 1)
        {
            (timeText, gainSeconds, lastLeft) = (TimeText.BeforeGain, 0, left);
        }
        else
        {
            beginTime = left;
            WriteTime(left, game.IsTimeLock ? game.LockTimeLeft : 0);
        }
    }

    /// <summary>Power runs out slowly; what a full gauge loses is shown by its own effect.</summary>
    private void FollowPower(float power)
    {
        var gauge = UI.m_sliderAddTime;
        if (gauge.Value > power && gauge.Value <= power + GaugeFollow && !Tweens.IsRunning(gauge)) _ = MoveGauge(power, 1, Ease.Linear);
    }

    private void EndGameAddTime()
    {
        timeText = TimeText.Level;
        beginTime = TimeLeft;
    }

    private void CountUp(float time)
    {
        beginTime = time;
        var game = SGame.Inst;
        WriteTime(Math.Min((int)time, game.TimeLeft), game.IsTimeLock ? game.LockTimeLeft : 0);
    }

    /// <summary>The badge lets its seconds go, and they fly to the clock.</summary>
    private async Task SendSeconds()
    {
        var seconds = UI.m_textAddTime;
        seconds.Alpha = 0;
        seconds.Visible = true;
        _ = Tweens.Fade(seconds, 1, GaugeSeconds);
        UI.ClipSet!["animatorBox"].Play("Open").Forget();
        await Delay(FlyDelay);
        SEffSound.Inst.Play(EEffSoundId.ReadyTimeItem4);
        await UI.ClipSet["animatorTime"].Play("Open");
    }

    private Tween MoveGauge(float to, float seconds, Ease ease) =>
        Tweens.Value(UI.m_sliderAddTime, UI.m_sliderAddTime.Value, to, seconds, static (gauge, value) => gauge.Value = value, ease);

    private static async Task Pop(UiNode icon)
    {
        Tweens.Kill(icon);
        icon.Scale = Vector2.One;
        await Tweens.Scale(icon, 1.2f, PopSeconds, Ease.OutBack);
        icon.Scale = Vector2.One;
    }
}
