using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Audio;

namespace Tern.Engine;

/// <summary>
/// Plays a long file while it is read. Reading and unpacking happen on other threads, some pieces ahead of what is
/// heard; the main loop only passes them on.
/// </summary>
internal sealed class MusicStream : IDisposable
{
    /// <summary>Two seconds outlast the slowest frame.</summary>
    private const int PiecesASecond = 2;
    private const int PiecesAhead = 4;
    private MusicReader? reader;
    private DynamicSoundEffectInstance? voice;
    private byte[] piece = [];
    private Task<int> reading;

    public MusicStream(string path, bool loop) => reading = Task.Run(() =>
    {
        reader = new MusicReader(path, loop);
        piece = new byte[reader.SampleRate / PiecesASecond * reader.Channels * sizeof(short)];
        return Read();
    });

    public bool IsHeard => voice is { State: SoundState.Playing, PendingBufferCount: > 0 };

    public float Volume
    {
        get;
        set
        {
            field = value;
            if (voice != null) voice.Volume = value;
        }
    }

    public void Pause(bool paused)
    {
        if (paused) voice?.Pause();
        else voice?.Resume();
    }

    /// <summary>Passes on what has been read, and tells whether more is to come. Fails as the reading failed.</summary>
    public bool Update()
    {
        if (!reading.IsCompleted || voice?.PendingBufferCount >= PiecesAhead) return true;
        var read = reading.GetAwaiter().GetResult();
        if (read == 0) return voice?.PendingBufferCount > 0;
        var starts = voice == null;
        voice ??= new DynamicSoundEffectInstance(reader!.SampleRate, (AudioChannels)reader.Channels) { Volume = Volume };
        voice.SubmitBuffer(piece, 0, read);
        if (starts) voice.Play();
        reading = Task.Run(Read);
        return true;
    }

    public void Dispose()
    {
        voice?.Stop();
        voice?.Dispose();
        reading.ContinueWith(_ => reader?.Dispose(), TaskScheduler.Default);
    }

    private int Read() => reader!.Read(MemoryMarshal.Cast<byte, short>(piece.AsSpan())) * sizeof(short);
}
