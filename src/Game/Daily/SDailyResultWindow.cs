namespace tern.Game;

/// <summary>Tells how a daily challenge has ended. Its buttons come when the title has had its moment.</summary>
public abstract class SDailyResultWindow<TSelf, TUi> : SDialog<TSelf, TUi>
    where TSelf : SDailyResultWindow<TSelf, TUi>, new()
    where TUi : UiComponent, IUiLayout
{
    private const int ButtonDelay = 3000;

    protected abstract UiTransition Title { get; }

    /// <summary>The ways on that are open now.</summary>
    protected abstract IEnumerable<UiButton> Ways { get; }

    protected override void OnBeforeShow()
    {
        foreach (var way in Ways) way.Visible = false;
    }

    protected override void OnShow()
    {
        Title.Play().Forget();
        Wait2Close().Forget();
    }

    private async Task Wait2Close()
    {
        await Delay(ButtonDelay);
        foreach (var way in Ways) way.Visible = true;
    }
}
