namespace tern.Game;

// Home from a level: what was won comes in one sequence, and at its end something may open by itself.
public sealed partial class SHallView
{
    private const int UnlockPause = 1400;
    private const int FlightPause = 500;
    private const int StarPause = 800;
    private const int SlidePause = 500;
    private const int GuidePause = 300;
    private const int MostCrowns = 3;
    private const string Crown = "icons/icons/icon_crown";

    private int winStreak;
    private int returns;

    /// <summary>The sequence runs, and the hall takes no touches.</summary>
    public bool IsReturning { get; private set; }

    /// <summary>Plays the way home once more, for testers.</summary>
    public void PlayBeginEffect()
    {
        if (!Root.Active) return;
        Root.Hide();
        Root.Show();
    }

    /// <summary>What has been won flies in and bars follow. One sequence at a time; it ends when the hall hides.</summary>
    private async Task PlayBeginEffectV2()
    {
        var run = ++returns;
        var (rewards, gains) = (Flow.TakeGainRewards(), Flow.HallGains);
        Flow.ClearHallWinReward();
        SUICtl.Inst.HallTopViewModel.Await(rewards);
        IsReturning = true;
        Flow.ChangeMask(true);
        try
        {
            Refresh();
            if (InitEventButtonEffect()) await Delay(UnlockPause);
            if (rewards.Count > 0)
            {
                // The player comes in by the door, and so does what they bring along.
                Flow.addHallGainRewards(rewards, Main.m_scene.m_hall_door.ScreenCenter);
                await Delay(FlightPause);
            }
            foreach (var button in buttons) button.PlayGain(button.Row.Gain?.Invoke(gains) ?? 0, gains.IsMultiplied).Forget();
            PlayWinStreakEffect().Forget();
            if (gains.Stars > 0)
            {
                await Delay(StarPause);
                SEffSound.Inst.Play(EEffSoundId.OverGetRewardStars);
            }
            SlideBars();
            await Delay(SlidePause);
        }
        catch (OperationCanceledException)
        {
            // The player has gone on; what flies still arrives.
            return;
        }
        catch (Exception e)
        {
            logger.Error("The return to the hall has failed.", e);
        }
        finally
        {
            // A later return ends by itself.
            if (run == returns)
            {
                IsReturning = false;
                Flow.ChangeMask(false);
            }
        }
        // The calendar may lie over the hall, and has its turn first.
        if (!SClientCfg.Inst.isPlaySeasonDaily) await OpenNext();
    }

    /// <summary>Features that have opened since the last visit lose their padlock.</summary>
    private bool InitEventButtonEffect()
    {
        var due = buttons.FindAll(static button => button.IsUnlockDue);
        foreach (var button in due) button.EventLockEffect().Forget();
        if (!hunt.IsUnlockDue) return due.Count > 0;
        hunt.OpenItemCollectEffect().Forget();
        return true;
    }

    private void SlideBars()
    {
        foreach (var button in buttons) button.Slide();
    }

    /// <summary>Up to three crowns for wins in a row; a loss takes them all.</summary>
    private async Task PlayWinStreakEffect()
    {
        var (before, now) = (Math.Min(winStreak, MostCrowns), Math.Min(Player.WinStreak, MostCrowns));
        winStreak = Player.WinStreak;
        if (before == now) return;
        if (before > 0) Main.m_imageWinStreak2.Picture = Crown + before;
        Main.m_imageWinStreak1.Visible = Main.m_imageWinStreak2.Visible = true;
        await Main.ClipSet!["animatorWinStreak"].Play(now > before ? $"Up{now - 1}" : "Down");
    }
}
