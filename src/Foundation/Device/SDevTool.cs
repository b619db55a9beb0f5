/*
 * Measures the frame rate over spans of at least one second, provided that OnUpdate runs once a
 * frame.
 */
namespace Quill.Common;

/// <summary>Counts the frames of each second.</summary>
public sealed class SDevTool : SSingleton<SDevTool>
{
    private float fps;
    private long lastTimeAt = SHost.Current.Clock.GetTimestamp();
    private int frameCounter;

    public float Fps => fps;

    public bool OnUpdate()
    {
        frameCounter++;
        var clock = SHost.Current.Clock;
        var elapsed = clock.GetElapsedTime(lastTimeAt).TotalSeconds;
        if (elapsed < 1) return false;
        // Divides by the real span: 90 frames in 1.5 seconds give 60.
        fps = (float)(frameCounter / elapsed);
        lastTimeAt = clock.GetTimestamp();
        frameCounter = 0;
        return true;
    }
}
