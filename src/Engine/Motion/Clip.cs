using Microsoft.Xna.Framework;

namespace Tern.Engine;

/// <summary>A timeline: what moves, and what is called when. Never changed once read.</summary>
public sealed class Clip
{
    public required string Name { get; init; }

    /// <summary>The animator that plays it, where a screen has several.</summary>
    public string? Animator { get; init; }

    /// <summary>Seconds.</summary>
    public required double Length { get; init; }

    /// <summary>The second at which further rounds begin; none when the clip runs once.</summary>
    public double? LoopFrom { get; init; }

    /// <summary>The clip that starts when this one ends.</summary>
    public string? Then { get; init; }

    /// <summary>Whether a tap may end it early.</summary>
    public bool CanSkip { get; init; }

    public required IReadOnlyList<ClipTrack> Tracks { get; init; }

    /// <summary>Operations and sounds by time.</summary>
    public required IReadOnlyList<ClipCue> Cues { get; init; }
}

/// <summary>An operation called, or a sound played, at a time of a clip.</summary>
public sealed record ClipCue(double Time, string Name, object? Argument, bool IsSound);

/// <summary>What a track changes on its part.</summary>
public enum ClipProp
{
    X,
    Y,
    ScaleX,
    ScaleY,
    Rotation,
    Alpha,
    Value,
    Tint,
    Visible,
    Picture,
}

/// <summary>One property of one part over time.</summary>
public sealed class ClipTrack
{
    public required string Part { get; init; }

    public required ClipProp Prop { get; init; }

    public required IReadOnlyList<ClipKey> Keys { get; init; }

    /// <summary>The first key takes what the part shows when the clip starts.</summary>
    public bool StartsFromPart => !Keys[0].HasValue;

    /// <summary>Puts the part where the track is at a time; <paramref name="start"/> stands in for an open first key.</summary>
    public void Show(IClipPart part, double time, in ClipKey start)
    {
        var next = 0;
        while (next < Keys.Count && Keys[next].Time <= time) next++;
        var left = KeyAt(Math.Max(0, next - 1), start);
        if (next == 0 || next == Keys.Count || Prop >= ClipProp.Visible)
        {
            Write(part, left.Number, left.Tint, left.Text);
            return;
        }
        var right = Keys[next];
        var share = right.Ease.Apply((float)((time - left.Time) / (right.Time - left.Time)));
        Write(part, left.Number + (right.Number - left.Number) * share,
            Prop == ClipProp.Tint ? Color.Lerp(left.Tint, right.Tint, share) : default, null);
    }

    /// <summary>What the part shows now, as the track's first key.</summary>
    public ClipKey Capture(IClipPart part)
    {
        var time = Keys[0].Time;
        return Prop switch
        {
            ClipProp.X => new(time, part.X),
            ClipProp.Y => new(time, part.Y),
            ClipProp.ScaleX => new(time, part.ScaleX),
            ClipProp.ScaleY => new(time, part.ScaleY),
            ClipProp.Rotation => new(time, part.Rotation),
            ClipProp.Alpha => new(time, part.Alpha),
            ClipProp.Value => new(time, part.Value),
            ClipProp.Tint => new(time, 0, part.Tint),
            ClipProp.Visible => new(time, part.Visible ? 1 : 0),
            _ => new(time, 0, default, part.Picture),
        };
    }

    private ClipKey KeyAt(int index, in ClipKey start) => index == 0 && StartsFromPart ? start : Keys[index];

    private void Write(IClipPart part, float number, Color tint, string? text)
    {
        switch (Prop)
        {
            case ClipProp.X: part.X = number; break;
            case ClipProp.Y: part.Y = number; break;
            case ClipProp.ScaleX: part.ScaleX = number; break;
            case ClipProp.ScaleY: part.ScaleY = number; break;
            case ClipProp.Rotation: part.Rotation = number; break;
            case ClipProp.Alpha: part.Alpha = number; break;
            case ClipProp.Value: part.Value = number; break;
            case ClipProp.Tint: part.Tint = tint; break;
            case ClipProp.Visible: part.Visible = number != 0; break;
            case ClipProp.Picture: part.Picture = text; break;
        }
    }
}

/// <summary>A value at a time, and the ease with which it is reached. Which field counts depends on the track.</summary>
public readonly record struct ClipKey(
    double Time, float Number, Color Tint = default, string? Text = null, Ease Ease = Ease.OutQuad, bool HasValue = true);
