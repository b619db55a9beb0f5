using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine.Ui;

/// <summary>How a node follows its parent when that changes its size, along one direction.</summary>
public enum UiAnchor
{
    Start,
    Middle,
    End,
    Stretch,
}

/// <summary>
/// A part of the interface. Its place is that of its upper left corner in its parent; scale and turn act around its
/// pivot. What clips do comes on top and returns to rest.
/// </summary>
public abstract class UiNode : IClipPart, ITweenTarget
{
    private float x, y, width, height;
    private int sortingOrder;
    private bool visible = true;
    private bool isLeaving;
    private bool shownByPages = true;
    private bool clipVisible = true;
    private UiPages? pages;
    private UiListener? click;
    private Vector2? flight;

    public string Name { get; set; } = "";

    public UiComponent? Parent { get; internal set; }

    public UiAnchor AnchorX { get; set; }

    public UiAnchor AnchorY { get; set; }

    public float X
    {
        get => x;
        set => x = value;
    }

    public float Y
    {
        get => y;
        set => y = value;
    }

    public float Width
    {
        get => width;
        set => Resize(value, height);
    }

    public float Height
    {
        get => height;
        set => Resize(width, value);
    }

    public Vector2 Size => new(width, height);

    /// <summary>As parts of the size.</summary>
    public Vector2 Pivot { get; set; } = new(0.5f);

    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>Degrees, clockwise.</summary>
    public float Rotation { get; set; }

    public float Alpha { get; set; } = 1;

    public Color Tint { get; set; } = Color.White;

    /// <summary>Whether touches reach the node and what lies in it.</summary>
    public bool Touchable { get; set; } = true;

    /// <summary>On its way out: still to be seen, but no touch finds it any more, and what opens now does not lie over it.</summary>
    public bool IsLeaving
    {
        get => isLeaving;
        set
        {
            isLeaving = value;
            IsHeld &= value;
        }
    }

    /// <summary>It leaves when what comes after it stands. Until then it takes touches, and does nothing with them.</summary>
    internal bool IsHeld { get; set; }

    /// <summary>
    /// Higher ones lie above all siblings of a lower order, whenever they come: tips over windows, loading over tips.
    /// </summary>
    public int SortingOrder
    {
        get => sortingOrder;
        set
        {
            if (sortingOrder == value) return;
            sortingOrder = value;
            Parent?.BringToFront(this);
        }
    }

    /// <summary>Holds whatever a screen wants to remember of the node.</summary>
    public object? Data { get; set; }

    public bool IsDestroyed { get; private set; }

    public bool Visible
    {
        get => visible;
        set
        {
            if (visible == value) return;
            visible = value;
            Parent?.MarkLayout();
        }
    }

    /// <summary>Visible itself, in the pages of its component, and to the clip that plays.</summary>
    public bool IsShown => visible && shownByPages && clipVisible;

    /// <summary>Takes its place in rows and columns, also while a clip hides it.</summary>
    public bool TakesRoom => visible && shownByPages;

    /// <summary>Visible with everything that it lies in.</summary>
    public bool IsOnScreen
    {
        get
        {
            if (!IsShown || Alpha <= 0) return false;
            return Parent != null ? Parent.IsOnScreen : this is UiRoot;
        }
    }

    /// <summary>It only keeps touches from what lies below, which can be seen through it.</summary>
    internal virtual bool IsClear => false;

    /// <summary>It cannot be seen any more, or not for long.</summary>
    internal bool HasLeft
    {
        get
        {
            for (var at = this; at != null; at = at.Parent)
                if (at.IsLeaving) return true;
            return !IsOnScreen;
        }
    }

    public UiRoot? Root => this as UiRoot ?? Parent?.Root;

    /// <summary>The node's look in the pages of its component's controllers.</summary>
    public UiPages Pages => pages ??= new UiPages(this);

    /// <summary>The node has ended; what belongs to it ends too.</summary>
    public event Action? Destroyed;

    /// <summary>Presses of the node. Whoever listens makes the node touchable, whatever kind it is.</summary>
    public UiListener onClick => click ??= new UiListener();

    /// <summary>How far the press of a button has moved the node down.</summary>
    internal float Sunk { get; set; }

    protected bool Listens => click is { IsEmpty: false };

    /// <summary>A factor of the toolkit's own on top of <see cref="Scale"/>: a pressed button gives way.</summary>
    protected float Squeeze { get; set; } = 1;

    protected Vector2 ClipOffset { get; private set; }

    protected Vector2 ClipScale { get; private set; } = Vector2.One;

    protected float ClipRotation { get; private set; }

    protected float ClipAlpha { get; private set; } = 1;

    /// <summary>As the code and a clip want it together.</summary>
    internal float Opacity => Alpha * ClipAlpha;

    protected Color ClipTint { get; private set; } = Color.White;

    /// <summary>From the node's own units, origin at its upper left corner, to those of its parent.</summary>
    public Matrix3x2 Place
    {
        get
        {
            var at = new Vector2(x, y + Sunk) + ClipOffset;
            if (flight is { } end) at += (end - new Vector2(x, y) - Pivot * Size) * ClipValue;
            var scale = Scale * ClipScale * Squeeze;
            var turn = Rotation + ClipRotation;
            if (scale == Vector2.One && turn == 0) return Matrix3x2.CreateTranslation(at);
            var pivot = Pivot * Size;
            return Matrix3x2.CreateTranslation(-pivot) * Matrix3x2.CreateScale(scale)
                * Matrix3x2.CreateRotation(turn * MathF.PI / 180) * Matrix3x2.CreateTranslation(at + pivot);
        }
    }

    /// <summary>From the node's own units to those of the screen.</summary>
    public Matrix3x2 ScreenPlace => Parent == null ? Place : Place * Parent.ScreenPlace;

    float IClipPart.X { get => ClipOffset.X; set => ClipOffset = ClipOffset with { X = value }; }

    float IClipPart.Y { get => ClipOffset.Y; set => ClipOffset = ClipOffset with { Y = value }; }

    float IClipPart.ScaleX { get => ClipScale.X; set => ClipScale = ClipScale with { X = value }; }

    float IClipPart.ScaleY { get => ClipScale.Y; set => ClipScale = ClipScale with { Y = value }; }

    float IClipPart.Rotation { get => ClipRotation; set => ClipRotation = value; }

    float IClipPart.Alpha { get => ClipAlpha; set => ClipAlpha = value; }

    Color IClipPart.Tint { get => ClipTint; set => ClipTint = value; }

    bool IClipPart.Visible { get => clipVisible; set => clipVisible = value; }

    string? IClipPart.Picture { get => ClipPicture; set => ClipPicture = value; }

    float IClipPart.Value { get => ClipValue; set => ClipValue = value; }

    bool IClipPart.IsShown => IsOnScreen;

    Vector2 ITweenTarget.Position
    {
        get => new(x, y);
        set => (x, y) = (value.X, value.Y);
    }

    protected virtual string? ClipPicture { get; set; }

    protected bool Flies => flight != null;

    /// <summary>What the node counts or fills, or how far it has flown.</summary>
    protected virtual float ClipValue { get; set; }

    public void SetPosition(float left, float top) => (x, y) = (left, top);

    public void SetSize(float newWidth, float newHeight) => Resize(newWidth, newHeight);

    /// <summary>Fills the parent and follows its size.</summary>
    public void Fill()
    {
        if (Parent == null) return;
        SetPosition(0, 0);
        Resize(Parent.Width, Parent.Height);
        AnchorX = AnchorY = UiAnchor.Stretch;
    }

    /// <summary>Where a clip takes the node that lets it fly: its pivot comes to rest on that point of the screen.</summary>
    public void FlyTo(Vector2 screenPoint) => flight = Parent?.FromScreen(screenPoint) ?? screenPoint;

    public Vector2 ToScreen(Vector2 own) => Vector2.Transform(own, ScreenPlace);

    public Vector2 FromScreen(Vector2 point) =>
        Matrix3x2.Invert(ScreenPlace, out var back) ? Vector2.Transform(point, back) : default;

    /// <summary>The middle of the node on the screen: where effects aim.</summary>
    public Vector2 ScreenCenter => ToScreen(Size / 2);

    public void RemoveFromParent() => Parent?.Remove(this);

    /// <summary>Ends the node and all in it. It leaves the screen at once and never comes back.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        RemoveFromParent();
        End();
    }

    internal void End()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        OnDestroy();
        Destroyed?.Invoke();
    }

    internal void ShowInPages(bool shown)
    {
        if (shownByPages == shown) return;
        shownByPages = shown;
        Parent?.MarkLayout();
    }

    internal void ParentResized(float moreWidth, float moreHeight)
    {
        var (newWidth, newHeight) = (width, height);
        Follow(AnchorX, moreWidth, ref x, ref newWidth);
        Follow(AnchorY, moreHeight, ref y, ref newHeight);
        Resize(newWidth, newHeight);
    }

    /// <summary>Draws the node with all that it carries, at its place in the node above it.</summary>
    public void Paint(Painter painter)
    {
        if (!IsShown || (IsLeaving && Root is { PaintsBackdrop: true })) return;
        var alpha = Opacity;
        if (alpha <= 0) return;
        var colour = ClipTint == Color.White ? Tint : Multiply(Tint, ClipTint);
        if (alpha < 1) colour = new Color(colour.R, colour.G, colour.B, (byte)(colour.A * alpha));
        painter.Push(Place, colour);
        Draw(painter);
        painter.Pop();
    }

    /// <summary>Adds the keys of all that the node itself may draw.</summary>
    internal virtual void AddPictures(HashSet<string> keys)
    {
    }

    /// <summary>Draws with the origin at the upper left corner.</summary>
    protected virtual void Draw(Painter painter)
    {
    }

    /// <summary>The node under a point of its own units that wants touches; none lets them through.</summary>
    protected internal virtual UiNode? Hit(Vector2 own) => Listens && Contains(own) ? this : null;

    protected internal virtual void OnPress(Pointer pointer)
    {
    }

    protected internal virtual void OnMove(Pointer pointer)
    {
    }

    /// <param name="pointer">The touch that ends.</param>
    /// <param name="inside">It ends on the node itself.</param>
    protected internal virtual void OnRelease(Pointer pointer, bool inside)
    {
        if (inside) click?.Fire();
    }

    /// <summary>The touch was taken away, by a list that scrolls for example.</summary>
    protected internal virtual void OnCancel(Pointer pointer)
    {
    }

    protected virtual void OnResize(float moreWidth, float moreHeight)
    {
    }

    protected virtual void OnDestroy()
    {
    }

    protected internal bool Contains(Vector2 own) => own.X >= 0 && own.Y >= 0 && own.X < width && own.Y < height;

    private static void Follow(UiAnchor anchor, float more, ref float place, ref float size)
    {
        switch (anchor)
        {
            case UiAnchor.Middle:
                place += more / 2;
                break;
            case UiAnchor.End:
                place += more;
                break;
            case UiAnchor.Stretch:
                size += more;
                break;
        }
    }

    private static Color Multiply(Color a, Color b) =>
        new(a.R * b.R / 255, a.G * b.G / 255, a.B * b.B / 255, a.A * b.A / 255);

    private void Resize(float newWidth, float newHeight)
    {
        var (moreWidth, moreHeight) = (newWidth - width, newHeight - height);
        if (moreWidth == 0 && moreHeight == 0) return;
        (width, height) = (newWidth, newHeight);
        OnResize(moreWidth, moreHeight);
        Parent?.MarkLayout();
    }
}
