namespace Quill.UI;

/// <summary>Puts a window into the stack and onto the screen.</summary>
internal class SShowTransition(SWindowManager manager, IManageable window) : STransition(window)
{
    protected override async Task DoTransition()
    {
        var ignoreAnimation = AnimationDisabled;
        var layer = Layer >= 0 && Window.WindowType is not (SWindowType.DIALOG or SWindowType.PROGRESS) ? Layer : 0;
        Layer = Math.Min(layer, manager.VisibleCount);

        // Shown twice in a row, a window finds itself in its place: it has nothing to cover.
        if (manager.GetVisibleWindow(Layer) is IManageable below && below != Window)
        {
            if (below.Activated) await below.Passivate(ignoreAnimation).Settle();
            var action = (OverlayPolicy ?? Overlay)(below, Window);
            if (action == SActionType.Hide) _ = below.DoHide(ignoreAnimation).Settle();
            else if (action == SActionType.Dismiss) _ = HideAndDismiss(below, ignoreAnimation);
        }
        if (!Window.Visibility) await Window.DoShow(ignoreAnimation).Settle();
        if (manager.Activated && manager.Current == Window) await Window.Activate(ignoreAnimation).Settle();
    }

    /// <summary>What becomes of the covered window when the caller has not said.</summary>
    protected virtual SActionType Overlay(IWindow? previous, IWindow current) =>
        previous?.WindowType == SWindowType.POPUP ? SActionType.Dismiss : SActionType.None;

    private static async Task HideAndDismiss(IManageable window, bool ignoreAnimation)
    {
        await window.DoHide(ignoreAnimation).Settle();
        window.DoDismiss();
    }
}

/// <summary>Takes a window off the screen, on request for good.</summary>
internal sealed class SHideTransition(SWindowManager manager, IManageable window, bool dismiss) : STransition(window)
{
    protected override async Task DoTransition()
    {
        var ignoreAnimation = AnimationDisabled;
        if (manager.IndexOf(Window) == 0 && Window.Activated) await Window.Passivate(ignoreAnimation).Settle();
        if (Window.Visibility) await Window.DoHide(ignoreAnimation).Settle();
        if (dismiss) Window.DoDismiss();
    }
}
