namespace tern.Game;

// The hall and what stands around it.
public sealed partial class SViewCtl
{
    public SHallView HallView => uiHall.View<SHallView>();

    public SHallTopView HallTopView => uiHallTop.View<SHallTopView>();

    public SSignInView SignInView => uiSignIn.View<SSignInView>();

    public SGameEvaluationView GameEvaluationView => uiGameEvaluation.View<SGameEvaluationView>();

    /// <summary>Nothing is on its way to a counter, and nothing lies over the hall that could send something.</summary>
    internal bool IsHallAtRest => !gainItemManage.IsFlying && !HallView.IsReturning && gainRewards.Count == 0 && IsHallAlone;

    /// <summary>The player looks at the hall, not at something that has opened over it.</summary>
    internal bool IsHallAlone => IsHallOpen && !uiGuide.Active;

    /// <summary>The same, but for a guide that points at something there.</summary>
    internal bool IsHallOpen => SWindowManager.TotalVisibleCount == 0 && OverHall.All(root => !root.Active || root == uiGuide);

    /// <summary>Something can be seen over the hall; what still waits for its pictures cannot.</summary>
    internal bool IsHallCovered => SWindowManager.TotalVisibleCount > 0 || OverHall.Any(static root => root.Place.Visible);

    private IEnumerable<SScreenRoot> OverHall => roots.Where(root => root != uiHall && root != uiHallTop && !HallPages.Contains(root));

    /// <summary>Takes a life that a member of the union has sent; false when it is not there.</summary>
    public bool ClaimFreeLife(string aKey) => SCommandService.Inst.CmdAccountClaimFreeLife(aKey);
}
