using System.Numerics;

namespace tern.Game;

/// <summary>What the bars around the board show of it. Without them the board plays on, and its stars fly to where they would be.</summary>
public interface ILevelScreen
{
    /// <summary>The middle of the power gauge's bolt, in units of the screen.</summary>
    Vector2 PowerPoint => new(109, 327);

    /// <summary>The middle of the counter of collected event cards.</summary>
    Vector2 CollectPoint => new(930, 326);

    /// <summary>A star has reached the power gauge.</summary>
    void OnPowerHit()
    {
    }

    /// <summary>A star has reached the counter of collected cards.</summary>
    void OnCollectHit()
    {
    }

    /// <summary>The clock freezes, or thaws.</summary>
    void OnTimeLock(bool aLocked)
    {
    }

    /// <summary>Counts the seconds in that the start adds to the clock.</summary>
    Task PlayReadyTime(int aDuration, int aWinStreakTime, int aItemTime, int aAdTime) => Task.CompletedTask;
}
