namespace tern.Game;

// What opens by itself: one thing a visit, the first of the table that is due, and only for who still rests on the main page.
public sealed partial class SHallView
{
    /// <summary>The player sees first where they are.</summary>
    private const int LookTime = 500;

    /// <summary>What is pressed so early was meant for the hall.</summary>
    private const int DeafTime = 300;

    /// <summary>What has not come up after so many seconds has failed, and must not leave the hall deaf.</summary>
    private const double LongestWait = 3;

    private static readonly Func<SHallOpening?>[] openings = [WarnWhoLeaves, TellOfCopy, ShowEnded, Recommend];

    private bool hasPressed;

    private bool IsAwaiting => Root.Active && !hasPressed && GetPageIndex() == SHallPages.Main && Flow.IsHallAlone;

    /// <summary>A visit begins anew: the player is back from what had opened over the hall.</summary>
    public void GuideEventShow()
    {
        hasPressed = false;
        OpenNext().Forget();
    }

    private async Task OpenNext()
    {
        // The hall comes up behind the start screen.
        await WaitUntil(static () => SMainCtl.Inst.Prepared);
        while (Flow.uiGuide.Active)
        {
            if (NextLevel?.ShowId == 1) Flow.uiGuide.Hide();
            await Delay(GuidePause);
        }
        // What was won arrives before anything else asks for attention.
        while (SViewCtl.gainItemManage.IsFlying) await Delay(GuidePause);
        await Delay(LookTime);
        if (!IsAwaiting || openings.Select(static turn => turn()).FirstOrDefault(static due => due != null) is not { } opening) return;
        if (opening.Prepare != null) await While(opening.Prepare());
        if (!IsAwaiting) return;
        UiRoot.Current.IsMasked = true;
        try
        {
            opening.Open();
            var limit = SHost.Current.Loop.Time + LongestWait;
            await WaitUntil(() => Flow.IsHallCovered || SHost.Current.Loop.Time > limit);
            await Delay(DeafTime);
        }
        finally
        {
            UiRoot.Current.IsMasked = false;
        }
    }

    /// <summary>The account is about to be deleted.</summary>
    private static SHallOpening? WarnWhoLeaves() => Player.IsDeleting ? new(static () => SDeleteUserCountdownWindow.Open().Forget()) : null;

    /// <summary>The shared world has lost a part of the player.</summary>
    private static SHallOpening? TellOfCopy() => SLeftCopy.Untold.Length > 0 ? new(static () => SLeftCopyWindow.Open().Forget()) : null;

    /// <summary>What the player has earned does not wait behind a button to be found.</summary>
    private static SHallOpening? ShowEnded() =>
        SHallFeatures.All.FirstOrDefault(static row => row.IsMeet && row.HasEnded?.Invoke() == true) is { Open: { } open } ? new(open) : null;

    /// <summary>Features that the player has not looked at, then the rating, then the offer.</summary>
    private static SHallOpening? Recommend()
    {
        var guides = SClientCfg.Inst;
        return NextLevel is not { } next ? null : guides.InitRecommendList(next.ShowId).FirstOrDefault(guides.GetIsShowRecommendEvent) switch
        {
            EGuideType.Normal => null,
            EGuideType.Evaluation => new(Flow.uiGameEvaluation.Show),
            var due => SHallFeatures.Find(due)!.Introduce ?? new(() => Flow.GuideView.SetData(due)),
        };
    }

    /// <summary>The second tap on what has just closed was not meant for the hall.</summary>
    private void OnPressed(Pointer pointer) => hasPressed |= pointer.Target != UiRoot.Current;
}
