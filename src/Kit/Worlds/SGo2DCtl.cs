using System.Numerics;
using Tern.Engine;

namespace Quill.Game;

/// <summary>The shape in which a thing can be hit. Plain data: whoever looks for hits reads it.</summary>
public abstract class Collider2D : SceneComponent
{
    public Vector2 Offset { get; set; }
}

public sealed class CircleCollider2D : Collider2D
{
    public float Radius { get; set; }
}

public sealed class BoxCollider2D : Collider2D
{
    public Vector2 Size { get; set; }
}

/// <summary>How a thing moves by itself. Plain data, too.</summary>
public sealed class Rigidbody2D : SceneComponent
{
    public Vector2 Velocity { get; set; }
}

/// <summary>Controls a sprite: its picture, clips and colliders, and its way back into the pool.</summary>
public class SGo2DCtl : SceneComponent, IClipStage
{
    private const float ClipTail = 0.1f;

    private float recycleTime;
    private float durationTime;
    private float recycleFadeOutAlpha = 1;
    private string? aniName;
    private string? srName;
    private SpriteRenderer? sr;
    private ClipPlayer? animator;

    public bool FlipX => Object.Scale.X < 0;

    private static float Now => (float)SHost.Current.Loop.Time;

    public void SetFlipX(bool flipX)
    {
        if (flipX != FlipX) Object.Scale = Object.Scale with { X = -Object.Scale.X };
    }

    public void SetScale(float scale) => Object.Scale = new Vector2(Object.Scale.X > 0 ? scale : -scale, scale);

    /// <param name="shapType">1 a circle of the radius <paramref name="w"/>, 2 a box; anything else cannot be hit.</param>
    public void SetCollider(int shapType, float x, float y, float w, float h)
    {
        var (circle, box) = (shapType == 1 && w > 0, shapType == 2 && w > 0 && h > 0);
        if (circle)
        {
            var collider = GetCc2d(true)!;
            (collider.Offset, collider.Radius) = (new Vector2(x, y), w);
        }
        if (box)
        {
            var collider = GetBc2d(true)!;
            (collider.Offset, collider.Size) = (new Vector2(x, y), new Vector2(w, h));
        }
        EnableCc2d(circle);
        EnableBc2d(box);
    }

    public CircleCollider2D? GetCc2d(bool create) => Object.Get<CircleCollider2D>() ?? (create ? Object.Add<CircleCollider2D>() : null);

    public BoxCollider2D? GetBc2d(bool create) => Object.Get<BoxCollider2D>() ?? (create ? Object.Add<BoxCollider2D>() : null);

    public void EnableCc2d(bool enabled)
    {
        if (GetCc2d(false) is { } collider) collider.Enabled = enabled;
    }

    public void EnableBc2d(bool enabled)
    {
        if (GetBc2d(false) is { } collider) collider.Enabled = enabled;
    }

    public Rigidbody2D? GetRg2d() => Object.Get<Rigidbody2D>();

    public SpriteRenderer? GetSprite() => sr ??= Object.Get<SpriteRenderer>();

    public ClipPlayer? GetAnimator() => animator;

    public void SetSprite(string name)
    {
        if (name == srName) return;
        srName = name;
        SetSprite(SResourceMgr.Inst.GetSprite(name));
    }

    public void SetSprite(Picture? sprite)
    {
        if (GetSprite() is { } shown) shown.Picture = sprite;
    }

    public void SetAni(string? name)
    {
        if (name == aniName) return;
        SetRuntimeAnimatorController(name == null ? null : SResourceMgr.Inst.GetAnimatorController(name));
        aniName = name;
    }

    public void SetRuntimeAnimatorController(ClipFile? rac)
    {
        aniName = null;
        animator?.Dispose();
        animator = rac == null ? null : new ClipPlayer(rac, this);
    }

    public float GetAniLength(string clipName) => (float)(animator?.File.Find(clipName)?.Length ?? 0);

    /// <summary>A little less than the clip's length, so that it is left before it rests.</summary>
    public float GetAniLengthByIdx(int idx) =>
        animator is { File.Clips: var clips } && idx >= 0 && idx < clips.Count ? (float)clips[idx].Length - ClipTail : 0;

    /// <summary>Plays a clip to its end and goes back into the pool.</summary>
    public float PlayToDead(string aName)
    {
        animator?.Play(aName).Forget();
        var length = GetAniLength(aName);
        SetAutoRecycle(length, 1);
        return length;
    }

    /// <summary>Goes back into the pool after a time, fading meanwhile. A countdown that runs is kept.</summary>
    public void SetAutoRecycle(float duration, float fadeOutAlpha)
    {
        if (duration > 0 && recycleTime == 0) (recycleTime, durationTime, recycleFadeOutAlpha) = (Now + duration, duration, fadeOutAlpha);
    }

    /// <summary>The owner calls it with each of its updates.</summary>
    public void OnRecycleUpdate(float deltaTime)
    {
        if (recycleTime == 0) return;
        if (sr != null && recycleFadeOutAlpha < 1)
            SetAlpha(recycleFadeOutAlpha + (recycleTime - Now) * (1 - recycleFadeOutAlpha) / durationTime);
        if (Now > recycleTime) PoolRecycle();
    }

    public void SetAlpha(float a)
    {
        if (GetSprite() is { } shown) shown.Alpha = a;
    }

    public void SetColor(float r, float g, float b, float a)
    {
        if (sr != null) (sr.Color, sr.Alpha) = (new Microsoft.Xna.Framework.Color(r, g, b), a);
    }

    public void PoolRecycle()
    {
        (recycleFadeOutAlpha, durationTime, recycleTime) = (1, 0, 0);
        SGoPool.Inst.Recycle2DCtl(this);
    }

    IClipPart? IClipStage.FindPart(string name) => GetSprite();

    protected override void OnDestroy() => animator?.Dispose();
}
