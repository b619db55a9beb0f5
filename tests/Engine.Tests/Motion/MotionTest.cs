using System.Text;
using Microsoft.Xna.Framework;
using Quill.Common;
using Tern.Tests;
using Vector2 = System.Numerics.Vector2;

namespace Tern.Engine.Tests;

/// <summary>A host whose frames the test drives, a stage with plain parts, and a list of what clips called.</summary>
public abstract class MotionTest : IDisposable
{
    private readonly TestHost game = new();

    protected SHost Host => game.Host;

    protected Stage Scene { get; } = new();

    protected List<string> Calls { get; } = [];

    public void Dispose()
    {
        game.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Lets so many seconds pass, in frames of a tenth.</summary>
    protected void Pass(double seconds) => game.Frames((int)Math.Round(seconds * 10), 0.1);

    protected ClipPlayer Player(string clips, string? animator = null)
    {
        var player = new ClipPlayer(Read(clips), Scene, animator);
        player.Raised += (operation, argument) => Calls.Add($"{operation}{argument}");
        return player;
    }

    internal static ClipFile Read(string json, Func<string, ClipFile>? open = null) =>
        ClipFile.Parse(Encoding.UTF8.GetBytes(json), open ?? (name => throw new FileNotFoundException(name)));

    protected sealed class Stage : IClipStage
    {
        public Dictionary<string, Part> Parts { get; } = new() { ["a"] = new Part(), ["b"] = new Part() };

        public bool IsDestroyed { get; set; }

        public IClipPart? FindPart(string name) => Parts.GetValueOrDefault(name);
    }

    protected sealed class Part : IClipPart, ITweenTarget
    {
        public float X { get; set; }
        public float Y { get; set; }
        public float ScaleX { get; set; } = 1;
        public float ScaleY { get; set; } = 1;
        public float Rotation { get; set; }
        public float Alpha { get; set; } = 1;
        public Color Tint { get; set; } = Color.White;
        public bool Visible { get; set; } = true;
        public string? Picture { get; set; }
        public float Value { get; set; }
        public Vector2 Position { get; set; }
        public Vector2 Scale { get; set; } = Vector2.One;
        public bool IsDestroyed { get; set; }
    }
}
