namespace tern.Game;

// Lives come back with time. All of it runs on the device's clock.
public sealed partial class SPlayer
{
    private const int LongLifeMax = 8;

    // By the device's clock; none before the first look of this run.
    private long? lifeLookAt;

    /// <summary>Up to here lives come back by themselves.</summary>
    public int TotalLifeMax => IsBuffActivate(EBuffId.LifeMax8) ? LongLifeMax : SGameConfig.Inst.LifeMax;

    /// <summary>Seconds until the next life, while lives are below the maximum.</summary>
    public int NextLiftDuration => (int)Math.Clamp(NextLifeAt - STime.NowAt(), int.MinValue, int.MaxValue);

    /// <summary>Seconds until all lives are back.</summary>
    public int LifeRecoverDuration
    {
        get
        {
            CheckLifeUp();
            var missing = TotalLifeMax - Life;
            if (missing <= 0)
                return 0;
            var next = NextLiftDuration;
            return RecoverTime * missing + (next > 0 ? next - RecoverTime : 0);
        }
    }

    private static int RecoverTime => Math.Max(SGameConfig.Inst.LifeRecoverDuration, 1);

    /// <summary>Adds the lives that are back since the last look; true when lives were missing.</summary>
    public bool CheckLifeUp()
    {
        var now = STime.NowAt();
        var (before, end) = (lifeLookAt ?? ActiveAt + now - STime.ServerNowAt(), GetBuffExpireAt(EBuffId.LifeMax8));
        lifeLookAt = now;
        // While the buff ran more lives came back, whether somebody looked or not.
        if (before < end && end < now)
            Recover(end, LongLifeMax);
        return Recover(now, TotalLifeMax);
    }

    private bool Recover(long now, int max)
    {
        if (Life >= max)
            return false;
        // The clock was set back, or tells no later time any more: no life takes longer than one recovery.
        var next = Math.Clamp(NextLifeAt, 0, now == int.MaxValue ? now : now + RecoverTime);
        var back = now < next ? 0 : Math.Min((now - next) / RecoverTime + 1, max - Life);
        if (back == 0 && next == NextLifeAt)
        {
            // Waiting is no change: a write in every second would be felt in the middle of a drag.
            return true;
        }
        NextLifeAt = Life + back >= max ? now + RecoverTime : next + back * RecoverTime;
        Life += (int)back;
        Save();
        return true;
    }

    /// <summary>Takes lives; the first one missing starts the clock.</summary>
    public bool ConsumeLife(int aValue)
    {
        CheckLifeUp();
        var wasFull = Life >= TotalLifeMax;
        if (!Change(Life, -aValue, nameof(Life), value => Life = value))
            return false;
        if (wasFull && Life < TotalLifeMax)
            NextLifeAt = (long)STime.NowAt() + RecoverTime;
        Save();
        return true;
    }

    /// <summary>Adds lives, also above the maximum.</summary>
    public void GainLife(int aValue)
    {
        CheckLifeUp();
        Change(Life, aValue, nameof(Life), value => Life = value);
        Save();
    }
}
