namespace tern.Game;

/// <summary>What testers have at hand all the time: the overlay, and the debug panel behind a key.</summary>
internal sealed class STesterKeys : IDisposable
{
    private readonly STesterOverlay overlay = new();
    private readonly Gestures gestures = Gestures.Current;

    public STesterKeys()
    {
        gestures.KeyPressed += OnKey;
        STimerCtl.Inst.Timer1s!.Sub(overlay.Refresh);
    }

    public void Dispose()
    {
        gestures.KeyPressed -= OnKey;
        STimerCtl.Inst.Timer1s?.Unsub(overlay.Refresh);
        overlay.Dispose();
    }

    private static void OnKey(InputKey key)
    {
        if (key != InputKey.Tools || !STester.Inst.EnableTester) return;
        var panel = SViewCtl.Inst.uiDebug;
        if (panel.Active) panel.Hide();
        else panel.Show();
    }
}
