namespace tern.Game;

/// <summary>Tells how a daily challenge has ended. Its buttons come when the title has had its moment.</summary>
public abstract class SDailyResultWindow<TSelf, TUi> : SDialog<TSelf, TUi>
    where TSelf : SDailyResultWindow<TSelf, TUi>, new()
    where TUi : UiComponent, IUiLayout
{
    private const int ButtonDelay = 3000;

    protected abstract UiTransition Title { get; }

    /// <summary>What leads on from here now.</summary>
    protected abstract IEnumerable<UiButton> Exits { get; }

    protected override void OnBeforeShow()
    {
        foreach (var exit in Exits) exit.Visible = false;
    }

    protected override void OnShow()
    {
        Title.Play().Forget();
        Wait2Close().Forget();
    }

    private async Task Wait2Close()
    {
        await Delay(ButtonDelay);
        foreach (var exit in Exits) exit.Visible = true;
    }
}
