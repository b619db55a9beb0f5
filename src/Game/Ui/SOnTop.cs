namespace tern.Game;

/// <summary>A question that comes up over everything, also over windows, and goes with its answer.</summary>
internal static class SOnTop
{
    /// <param name="aPanel">Shown until it is answered. A restart takes it away, and gives <paramref name="aNone"/>.</param>
    /// <param name="aNone">The answer of a player who leaves.</param>
    /// <param name="aAsk">Lets parts of the panel answer.</param>
    public static async Task<T> Ask<T>(UiComponent aPanel, T aNone, Action<Action<T>> aAsk)
    {
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        aAsk(value => answer.TrySetResult(value));
        aPanel.Destroyed += () => answer.TrySetResult(aNone);
        using var end = STask.CancelSource.Token.Register(aPanel.Destroy);
        UiRoot.Current.AddOnTop(aPanel);
        aPanel.Fill();
        try
        {
            return await answer.Task;
        }
        finally
        {
            aPanel.Destroy();
        }
    }
}
