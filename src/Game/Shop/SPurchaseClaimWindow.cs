namespace tern.Game;

/// <summary>The same as <see cref="SPurchaseClaimView"/> among the windows, for those that go on when it has closed.</summary>
public sealed class SPurchaseClaimWindow : SDialog<SPurchaseClaimWindow, SUIPurchaseClaim>
{
    private readonly TaskCompletionSource closed = new();
    private SPurchaseClaim claim = null!;
    private SRewardPackage package = new([]);
    private int runs;

    /// <summary>Ends when everything is where it belongs; at once where there is nothing to show.</summary>
    public static async Task Open(SRewardPackage aRewardPackage)
    {
        if (aRewardPackage.Rewards.Count == 0) return;
        var window = Inst;
        window.SetRewards(aRewardPackage);
        // What still shows others makes way, and must not take the window along.
        window.runs++;
        await window.Show(false);
        await STask.While(window.closed.Task);
    }

    public void SetRewards(SRewardPackage aRewardPackage) => package = aRewardPackage;

    protected override void OnCreate()
    {
        base.OnCreate();
        claim = new SPurchaseClaim(UI, this);
    }

    protected override void OnShow() => Present().Forget();

    protected override void OnDismiss() => closed.TrySetResult();

    private async Task Present()
    {
        var run = runs;
        try
        {
            await claim.Play(package);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            logger.Error("What was bought could not be shown.", e);
        }
        finally
        {
            // Shown anew meanwhile, it has more to tell.
            if (run == runs) _ = Dismiss(true);
        }
    }
}
