using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace tern.Game;

/// <summary>An effect on its place or on its way. What trails behind it looks back along the way.</summary>
public sealed class SProjectileMover : PartSprite
{
    private static readonly string[] OverInterface = ["CardClip", "flash", "Detached"];
    private readonly ClipPlayer player;
    private readonly ScenePart? trail;
    private Vector3 last;

    internal SProjectileMover(ClipFile clips, string name) : base(clips, name)
    {
        player = new ClipPlayer(clips, this);
        trail = FindPart("trail") as ScenePart;
        Role = OverInterface.Contains(name) ? BoardRole.Clip : BoardRole.Effect;
    }

    /// <summary>Shows the effect and plays its clip.</summary>
    public Task Begin(string clip)
    {
        Rest();
        last = Object.WorldPosition;
        Object.ActiveSelf = true;
        return player.Play(clip);
    }

    /// <summary>The effect has arrived: it goes out.</summary>
    public void Hit()
    {
        player.Skip();
        Object.ActiveSelf = false;
    }

    /// <summary>Its stars fly in this colour.</summary>
    public void Dye(Color colour)
    {
        foreach (var part in Parts)
            if (part.Name.StartsWith("star", StringComparison.Ordinal)) part.RestTint = colour;
    }

    protected override void OnUpdate()
    {
        var way = Object.WorldPosition - last;
        last = Object.WorldPosition;
        if (trail != null && way.LengthSquared() > 1e-6f) trail.Turn = -MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
    }
}
