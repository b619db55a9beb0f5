/*
 * Keeps the level's time. The countdown and the time lock are measured against Now, the power lock
 * against the loop's GameTime. Each has an end time that holds while it runs and a stored
 * remainder that holds while it is paused: pausing turns the end into a remainder, resuming turns
 * the remainder into a new end, so a pause costs no time. onUpdate1s drives decay, hint, lock end,
 * time-up and impasse once per call; onUpdateFrame moves the boxes.
 */
using System.Numerics;

namespace tern.Game;

// The countdown, what stops it, the power gauge and the hint. All run on the device's monotonic clock.
public sealed partial class SGame
{
    private const float PowerDecay = 3;
    private const float PowerLockSeconds = 2;
    private float powerLockDuration;
    private float powerLockEndTime;

    // To the fraction: who stops the clock gains nothing. Only what is shown is rounded.
    private double duration;
    /// <summary>
    /// What is left of the time lock; exact only while the lock is paused, since LockEndAt leads
    /// while it runs.
    /// </summary>
    private double lockDuration;
    /// <summary>
    /// Frame time summed since the last reset. Boxes get this total, not the step of one frame.
    /// </summary>
    private double moved;
    /// <summary>
    /// Counts ticks in play since ResetShowup, which a drag calls; at the configured limit the hint
    /// appears.
    /// </summary>
    private int showupTimer;

    /// <summary>When the running countdown ends.</summary>
    public double EndAt { get; private set; }

    /// <summary>Seconds left while the countdown does not run.</summary>
    public int Duration => Rounded(duration);

    public double LockEndAt { get; private set; }
    public int LockDuration => Rounded(lockDuration);
    public bool IsTimeLock { get; private set; }
    public bool IsTimePause { get; private set; }
    public bool IsLockTimePause { get; private set; }
    public bool IsPowerLockTimePause { get; private set; }

    /// <summary>The first touch has started the countdown.</summary>
    public bool IsStarted { get; private set; }

    /// <summary>Seconds played.</summary>
    public int GameTimer { get; private set; }

    /// <summary>All the seconds that the level was given.</summary>
    public int TotalGameTime { get; private set; }

    public bool IsShowup { get; private set; }
    public List<SCard> ShowupCards { get; } = [];

    /// <summary>
    /// During a time lock the countdown is paused, so the stored remainder is the valid value and
    /// EndAt is out of date.
    /// </summary>
    public int TimeLeft => IsPlaying && !IsTimeLock ? Left(EndAt) : Duration;
    public int LockTimeLeft => IsPlaying && IsTimeLock ? Left(LockEndAt) : LockDuration;
    public bool IsPowerLock => powerLockDuration > 0 && powerLockEndTime > GameTime;
    public float PowerLockDuration => IsPowerLock ? powerLockEndTime - GameTime : 0;

    private static float GameTime => (float)SHost.Current.Loop.Time;

    private static double Now
    {
        get
        {
            var clock = SHost.Current.Clock;
            return clock.GetTimestamp() / (double)clock.TimestampFrequency;
        }
    }

    /// <summary>Adds seconds to the countdown, running or not.</summary>
    public void TimeAdd(int aNum)
    {
        // Both are moved because only one is in force: EndAt while running, duration while paused.
        // The other is recomputed at the next pause or resume.
        duration += aNum;
        EndAt += aNum;
        logger.DebugFormat("Add Time:{0}", aNum);
    }

    /// <summary>Stops the countdown for so many seconds; a lock that runs grows longer.</summary>
    public Task TimeLock(int aNum)
    {
        IsTimeLock = true;
        // The rest of an earlier lock is kept: with 4 seconds left, adding 10 gives 14. A paused
        // lock has its rest in lockDuration, a running one in LockEndAt.
        lockDuration = aNum + (IsLockTimePause ? lockDuration : Rest(LockEndAt));
        LockEndAt = Now + lockDuration;
        // Does nothing if the countdown is already paused, so a longer lock leaves its remainder
        // untouched.
        pauseTimer();
        return Task.CompletedTask;
    }

    public void ResetShowup()
    {
        showupTimer = 0;
        if (!IsShowup) return;
        IsShowup = false;
        Showup(false);
    }

    private static int Left(double aEndAt) => Rounded(aEndAt - Now);

    /// <summary>
    /// Rounds up, so 4.2 shows as 5, but forgives a millisecond: 5.0005 shows as 5. Past the end
    /// the result can be negative, hence the checks for zero or less.
    /// </summary>
    private static int Rounded(double aSeconds) => (int)Math.Ceiling(aSeconds - 1e-3);

    private static double Rest(double aEndAt) => Math.Max(aEndAt - Now, 0);

    /// <summary>
    /// Leaves EndAt alone, so the seconds count from the next resume, which builds EndAt from
    /// duration.
    /// </summary>
    private void AddDuration(int aSeconds)
    {
        duration += aSeconds;
        TotalGameTime += aSeconds;
    }

    private void onUpdate1s()
    {
        PlayingTimer++;
        if (!IsPlaying) return;
        if (++showupTimer >= SServerConfig.Inst.GameShowupTimer && !IsShowup)
        {
            IsShowup = true;
            Showup(true);
        }
        GameTimer++;
        if (!IsPowerLock && Power > 0) Power = Math.Max(Power - PowerDecay, 0);
        // Time-up is tested only without a lock, so a level cannot run out while its countdown is
        // stopped.
        if (IsTimeLock) TryEndTimeLock();
        else if (TimeLeft <= 0) OnTimeUp();
        // IsPlaying is asked again because the time-up above can change the state.
        if (!IsPlaying || !IsImpasse) return;
        ImpasseTimes++;
        ShowImpasse();
    }

    private void onUpdateFrame()
    {
        if (!IsGameing || MoveBoxs.Count == 0) return;
        moved += SHost.Current.Loop.DeltaTime;
        foreach (var box in MoveBoxs) box.Move(moved);
    }

    private void TryEndTimeLock()
    {
        // The same millisecond as in Rounded, so the lock ends on the tick at which it would show
        // zero.
        if (Now < LockEndAt - 1e-3) return;
        LockEndAt = 0;
        lockDuration = 0;
        // Cleared before the countdown resumes, as TimeLeft reads EndAt only when no lock is set.
        IsTimeLock = false;
        resumeTimer();
        logger.DebugFormat("Lock time over, TimeLeft: {0}", TimeLeft);
        Stage.PlaySound(EEffSoundId.GameTimeLockOut);
        Stage.PlaySkillsCloseEffect();
    }

    private void OnTimeUp()
    {
        // Challenge and development levels play on past zero, with no loss and no count.
        if (playLevel!.IsChallenge || playLevel.IsDev) return;
        TimeoutTimes++;
        ShowLoss().Forget();
    }

    private void AddPower(Vector3 aPosition, int aValue)
    {
        Power += aValue;
        powerLockDuration = PowerLockSeconds;
        // Each gain restarts the two seconds instead of adding to them; until they pass, the gauge
        // does not decay.
        powerLockEndTime = GameTime + PowerLockSeconds;
        if (Power >= PowerMax) PowerSkill();
        ShowPowerGain(aPosition).Forget();
    }

    /// <summary>
    /// AddPower does not wait for this task, so failures have to be logged here; cancellation
    /// passes through.
    /// </summary>
    private async Task ShowPowerGain(Vector3 aPosition)
    {
        try
        {
            await Stage.PlayPowerGain(aPosition);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            logger.Error("A gain of power could not be shown.", e);
            SLogService.CatchError(e);
        }
    }

    /// <summary>A full gauge turns into time; what lay above stays in it.</summary>
    private void PowerSkill()
    {
        Power = Math.Max(Power - PowerMax, 0);
        PowerTimes++;
        var seconds = SServerConfig.Inst.GamePowerSkillAddTime;
        TimeAdd(seconds);
        // TimeAdd does not touch the total, so the bonus is added to it separately.
        TotalGameTime += seconds;
    }

    private void Showup(bool aShowup)
    {
        if (!aShowup)
        {
            foreach (var card in ShowupCards) card.Showup(false);
            ShowupCards.Clear();
            return;
        }
        ShowupCards.Clear();
        foreach (var id in FindShowupCard3())
        {
            ShowupCards.Add(Cards[id]);
            Cards[id].Showup(true);
        }
    }

    private void pauseTimer()
    {
        // A second pause must not recompute the remainder: EndAt is old by then, and the time
        // spent paused would be lost. Before the first touch nothing runs, so there is nothing to
        // store.
        if (!IsStarted || IsTimePause) return;
        IsTimePause = true;
        duration = Rest(EndAt);
    }

    private void resumeTimer()
    {
        if (!IsTimePause) return;
        IsTimePause = false;
        // With 30 seconds stored, the countdown ends 30 seconds from now, however long the pause
        // was. At zero the old EndAt stays.
        if (duration > 0) EndAt = Now + duration;
    }

    /// <summary>
    /// Has its own flag, because the lock runs just when the countdown is paused.
    /// </summary>
    private void pauseLockTimer()
    {
        if (!IsStarted || IsLockTimePause) return;
        IsLockTimePause = true;
        lockDuration = Rest(LockEndAt);
    }

    private void resumeLockTimer()
    {
        if (!IsLockTimePause) return;
        IsLockTimePause = false;
        if (lockDuration > 0) LockEndAt = Now + lockDuration;
    }

    private void pausePowerLockTimer()
    {
        if (!IsStarted || IsPowerLockTimePause) return;
        IsPowerLockTimePause = true;
        // Same scheme, but in loop time; mixing it with Now would compare two different clocks.
        powerLockDuration = Math.Max(powerLockEndTime - GameTime, 0);
    }

    private void resumePowerLockTimer()
    {
        if (!IsPowerLockTimePause) return;
        IsPowerLockTimePause = false;
        if (powerLockDuration > 0) powerLockEndTime = GameTime + powerLockDuration;
    }
}
