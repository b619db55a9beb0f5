namespace tern.Game;

/// <summary>
/// Shows the player what has been bought, above all other screens and windows: <c>SPurchaseClaimView.Open(package)</c>.
/// </summary>
public sealed class SPurchaseClaimView : SScreen<SUIPurchaseClaim>
{
    private SPurchaseClaim claim = null!;
    private SRewardPackage package = new([]);
    private TaskCompletionSource closed = new();

    /// <summary>Ends when everything is where it belongs; at once where there is nothing to show.</summary>
    public static Task Open(SRewardPackage aRewardPackage)
    {
        if (aRewardPackage.Rewards.Count == 0) return Task.CompletedTask;
        var root = SViewCtl.Inst.uiPurchaseClaim;
        var view = SViewCtl.Inst.PurchaseClaim;
        root.Hide();
        view.SetRewards(aRewardPackage);
        root.Show();
        return STask.While(view.closed.Task);
    }

    public void SetRewards(SRewardPackage aRewardPackage) => package = aRewardPackage;

    protected internal override void OnCreate() => claim = new SPurchaseClaim(UI, this);

    protected internal override void OnShow()
    {
        closed = new TaskCompletionSource();
        Present(closed).Forget();
    }

    protected internal override void OnHide() => closed.TrySetResult();

    private async Task Present(TaskCompletionSource showing)
    {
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
            // Another one may have taken its place.
            if (closed == showing) Root.Hide();
        }
    }
}
