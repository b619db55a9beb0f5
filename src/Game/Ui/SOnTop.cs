namespace tern.Game;

/// <summary>What comes up over everything, also over windows: a question that goes with its answer, the start screen, ads.</summary>
internal static class SOnTop
{
    private const float FadeSeconds = 0.16f;

    private static readonly SPerHost<List<UiComponent>> panels = new(static _ => []);

    /// <summary>Ends when screens and windows can be seen: no panel lies over them, nor does one still fade.</summary>
    public static Task Gone()
    {
        var all = panels.Current;
        return all.Count == 0 ? Task.CompletedTask : STask.WaitUntil(() => all.Count == 0);
    }

    /// <summary>Ends when the panel is there, with all its pictures, unless it has ended before.</summary>
    public static async Task Show(UiComponent aPanel)
    {
        await UiPictures.Load(aPanel);
        if (aPanel.IsDestroyed) return;
        var all = panels.Current;
        all.Add(aPanel);
        aPanel.Destroyed += () => all.Remove(aPanel);
        UiRoot.Current.AddOnTop(aPanel);
    }

    /// <param name="aPanel">Shown until it is answered. A restart takes it away, and gives <paramref name="aNone"/>.</param>
    /// <param name="aNone">The answer of a player who leaves.</param>
    /// <param name="aAsk">Lets parts of the panel answer.</param>
    public static async Task<T> Ask<T>(UiComponent aPanel, T aNone, Action<Action<T>> aAsk)
    {
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        aAsk(value => answer.TrySetResult(value));
        aPanel.Destroyed += () => answer.TrySetResult(aNone);
        using var end = STask.CancelSource.Token.Register(aPanel.Destroy);
        await Show(aPanel);
        aPanel.Fill();
        SViewCtl.BreakWaiting(true);
        try
        {
            return await answer.Task;
        }
        finally
        {
            SViewCtl.BreakWaiting(false);
            Leave(aPanel).Forget();
        }
    }

    /// <summary>Takes the panel away, once what comes after it stands.</summary>
    public static async Task Leave(UiComponent aPanel)
    {
        if (aPanel.IsDestroyed) return;
        // What tells that the player has to wait lies over it.
        aPanel.SortingOrder = UiRoot.AboveWindows;
        await UiRoot.Current.Ways.Await(aPanel);
        if (aPanel.IsDestroyed) return;
        aPanel.FadesWhole = true;
        await Tweens.Fade(aPanel, 0, FadeSeconds).Done;
        aPanel.Destroy();
    }
}
