using NVorbis;

namespace Tern.Engine;

/// <summary>The samples of an OGG file, from its start again and again where it loops.</summary>
public sealed class MusicReader(string path, bool loop) : IDisposable
{
    private readonly VorbisReader reader = new(path);
    private float[] samples = [];

    public int SampleRate => reader.SampleRate;

    public int Channels => reader.Channels;

    /// <summary>Fills the target and tells how much of it; less than all only at the end of a file that does not loop.</summary>
    public int Read(Span<short> target)
    {
        if (samples.Length < target.Length) samples = new float[target.Length];
        var filled = 0;
        for (var restarted = false; filled < target.Length;)
        {
            var read = reader.ReadSamples(samples.AsSpan(filled, target.Length - filled));
            filled += read;
            if (read > 0)
            {
                restarted = false;
                continue;
            }
            // Nothing even from the start: the file is empty.
            if (!loop || restarted) break;
            reader.SeekTo(0);
            restarted = true;
        }
        for (var i = 0; i < filled; i++) target[i] = (short)(Math.Clamp(samples[i], -1f, 1f) * short.MaxValue);
        return filled;
    }

    public void Dispose() => reader.Dispose();
}
