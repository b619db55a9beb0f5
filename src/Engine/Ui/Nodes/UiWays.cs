namespace Tern.Engine.Ui;

/// <summary>
/// The ways between screens: what goes stays until what comes stands, so that nobody sees what lies below both. Screens, windows
/// and panels keep to it by themselves, in whatever order they are hidden and shown.
/// <para>
/// Where the next one is only asked for after an answer, of the server for example, the way is held open meanwhile:
/// <c>using var way = UiRoot.Current.Ways.Open();</c>
/// </para>
/// </summary>
public sealed class UiWays
{
    /// <summary>Frames in which the next screen may still be asked for.</summary>
    private const int Patience = 3;

    /// <summary>What has not come after so many seconds has failed, and holds back nobody.</summary>
    private const double LongestWait = 5;

    private readonly UiRoot root;
    private readonly SMainLoop loop;
    private int open;

    internal UiWays(UiRoot root, SMainLoop loop) => (this.root, this.loop) = (root, loop);

    /// <summary>Tells whether a window is on its way.</summary>
    internal Func<bool>? IsWindowComing { get; set; }

    /// <summary>Something is on its way, or does not stand yet.</summary>
    public bool IsOpen => open > 0 || IsWindowComing?.Invoke() == true || root.Backdrops.Exists(static veil => veil.IsRising);

    /// <summary>Something will come, until the result is disposed.</summary>
    public IDisposable Open() => new Way(this);

    /// <summary>Ends when the part may go. Until then it is seen, and keeps touches from what lies below it.</summary>
    public async Task Await(UiNode part)
    {
        part.IsLeaving = part.IsHeld = true;
        var since = Now;
        await loop.WaitUntil(() => !part.IsLeaving || part.IsDestroyed || !IsHeldBack(since));
        part.IsHeld = false;
    }

    internal Moment Now => new(loop.FrameCount, loop.Time);

    /// <summary>Whether what was asked to go then shall still stay.</summary>
    internal bool IsHeldBack(Moment since) =>
        loop.FrameCount - since.Frame < Patience || (loop.Time - since.Time < LongestWait && IsOpen);

    internal readonly record struct Moment(long Frame, double Time);

    private sealed class Way : IDisposable
    {
        private UiWays? ways;

        public Way(UiWays ways)
        {
            this.ways = ways;
            ways.open++;
        }

        public void Dispose()
        {
            if (ways != null) ways.open--;
            ways = null;
        }
    }
}
