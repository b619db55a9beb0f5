namespace tern.Game;

/// <summary>How the player has left an offer.</summary>
public enum EOfferEnd
{
    Closed = 0,
    Continued = 1,
    Bought = 2,
}

/// <summary>
/// A window that sells one thing. While that is being bought, wherever the purchase began, its button says so; then the window
/// makes way for the goods. Whoever opens it is always answered.
/// </summary>
public abstract class SOfferWindow<TSelf, TUi> : SDialog<TSelf, TUi>, IOfferDisplay
    where TSelf : SOfferWindow<TSelf, TUi>, new()
    where TUi : UiComponent, IUiLayout
{
    private const float Turn = 270;
    private static readonly Microsoft.Xna.Framework.Color Pale = new(0.78f, 0.78f, 0.78f);

    private TaskCompletionSource<EOfferEnd>? opening;
    private string? offered;

    /// <summary>What it sells; none when that has gone.</summary>
    private protected abstract SOffer? Offer { get; }

    private protected abstract SUIPriceButton BuyButton { get; }

    private protected abstract UiButton CloseButton { get; }

    /// <summary>What has been paid late, or has run out, is not offered any more. What is being bought here goes in its own way.</summary>
    void IOfferDisplay.RefreshOffers()
    {
        if (opening == null || BuyButton.IsBusy || Offer?.Uid == offered) return;
        if (Offer == null) Leave(EOfferEnd.Bought);
        else ShowOffer();
    }

    /// <summary>Shows the window; ends when the player is done with it. Opened again, it answers the first opening.</summary>
    protected static async Task<EOfferEnd> Ask()
    {
        try
        {
            var window = Inst;
            window.End(EOfferEnd.Closed);
            // One that is there already closes first, and that must not answer the new opening.
            var showing = window.Show(false);
            var answer = window.opening = new(TaskCreationOptions.RunContinuationsAsynchronously);
            var end = STask.CancelSource.Token;
            await showing;
            var left = await answer.Task;
            // The end of the run closes the window, too, and that is no answer.
            end.ThrowIfCancellationRequested();
            return left;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            logger.Error("An offer could not be shown.", e);
            return EOfferEnd.Closed;
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // It pales instead of turning grey.
        BuyButton.Look = BuyButton.Look! with { Disabled = null };
        CloseButton.Command = new UiCommand(() => Leave(EOfferEnd.Closed));
    }

    protected override void OnBeforeShow()
    {
        ShowOffer();
        EachFrame(ShowSending);
    }

    protected override void OnClose() => End(EOfferEnd.Closed);

    protected override void OnDismiss() => End(EOfferEnd.Closed);

    private protected abstract void Fill(SOffer offer);

    protected void Leave(EOfferEnd aEnd)
    {
        End(aEnd);
        Hide();
    }

    private async Task OnBought(SRewardPackage package)
    {
        // The player may have left before the store answered, and nobody waits any more.
        var answer = opening;
        opening = null;
        Hide();
        try
        {
            await SPurchaseClaimWindow.Open(package);
        }
        finally
        {
            answer?.TrySetResult(EOfferEnd.Bought);
        }
    }

    private void ShowOffer()
    {
        var offer = Offer;
        offered = offer?.Uid;
        BuyButton.Visible = offer != null;
        if (offer == null) return;
        BuyButton.Text = offer.Price;
        BuyButton.Command = offer.NewCommand(OnBought);
        Fill(offer);
    }

    private void End(EOfferEnd end)
    {
        opening?.TrySetResult(end);
        opening = null;
    }

    private void ShowSending()
    {
        var isSending = BuyButton.IsBusy;
        BuyButton.m_goSend.Visible = isSending;
        BuyButton.m_goSend.Rotation = (float)(SHost.Current.Loop.Time * Turn % 360);
        BuyButton.m_bg.Tint = isSending ? Pale : Microsoft.Xna.Framework.Color.White;
        BuyButton.m_bg.Alpha = isSending ? 0.5f : 1;
    }
}
