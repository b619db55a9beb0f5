using System.Collections.Concurrent;
using System.Numerics;

namespace Tern.Engine.Ui;

/// <summary>A node that holds others, later ones above earlier ones, with controllers and transitions of its own.</summary>
public class UiComponent : UiNode, IClipStage
{
    // Clips look for parts that are not there yet in every frame.
    private static readonly ConcurrentDictionary<string, string> PartNames = new();

    private readonly List<UiNode> children = [];
    private readonly List<UiController> controllers = [];
    private readonly List<UiTransition> transitions = [];
    private ClipFile? motion;
    private ClipSet? clipSet;
    private UiFading? fading;
    private UiGround? ground;

    public IReadOnlyList<UiNode> Children => children;

    public IReadOnlyList<UiController> Controllers => controllers;

    /// <summary>Takes touches on its whole area, also where nothing lies: a window over other screens.</summary>
    public bool Opaque { get; set; }

    /// <summary>Nothing in it shows beyond its edges.</summary>
    public bool Clips { get; set; }

    /// <summary>Fades as one picture: nothing in it shines through what lies over it. For windows, whose edges it must not leave.</summary>
    public bool FadesWhole
    {
        get => fading != null;
        set
        {
            if (FadesWhole == value) return;
            EndFading();
            if (value) UiRoot.Current.Fadings.Add(fading = new UiFading(this));
        }
    }

    /// <summary>A whole screen stands on it, so it goes on beside the screen where the window shows more.</summary>
    public bool IsGround
    {
        get => ground != null;
        set
        {
            if (IsGround == value) return;
            EndGround();
            if (value) UiRoot.Current.Grounds.Add(ground = new UiGround(this));
        }
    }

    /// <summary>Built from a layout of its own: names inside are its own affair.</summary>
    public bool IsUnit { get; internal set; }

    /// <summary>The clips that move its parts. Those named like a part start when that part is shown.</summary>
    public ClipFile? Motion
    {
        get => motion;
        set
        {
            clipSet?.Dispose();
            clipSet = null;
            motion = value;
            if (value != null) clipSet = new ClipSet(value, this);
        }
    }

    /// <summary>All clips of the component, for a screen that hears their operations or lets the player skip them.</summary>
    public ClipSet? ClipSet => clipSet;

    internal override bool IsClear => children.Count == 0;

    internal bool NeedsLayout { get; private set; } = true;

    public void Add(UiNode child) => Insert(children.Count, child);

    public void Insert(int index, UiNode child)
    {
        if (child.Parent == this && children.IndexOf(child) < index) index--;
        child.RemoveFromParent();
        children.Insert(InOrder(index, child), child);
        child.Parent = this;
        MarkLayout();
    }

    public void Remove(UiNode child)
    {
        if (!children.Remove(child)) return;
        child.Parent = null;
        MarkLayout();
    }

    public void RemoveAll()
    {
        while (children.Count > 0) Remove(children[^1]);
    }

    public void BringToFront(UiNode child)
    {
        if (!children.Remove(child)) return;
        children.Insert(InOrder(children.Count, child), child);
    }

    /// <summary>The child of that name, or "parent/child" below it.</summary>
    public UiNode? Child(string name)
    {
        var slash = name.IndexOf('/');
        var first = slash < 0 ? name.AsSpan() : name.AsSpan(0, slash);
        foreach (var child in children)
        {
            if (!first.SequenceEqual(child.Name)) continue;
            return slash < 0 ? child : (child as UiComponent)?.Child(name[(slash + 1)..]);
        }
        return null;
    }

    /// <summary>The first node of that name in here: its own parts before those of the components that it uses.</summary>
    public UiNode? Find(string name) => Child(name) ?? FindOwn(name) ?? FindDeep(name);

    /// <summary>A part that the layout must have; fails with both names when it has not.</summary>
    public T Part<T>(string name) where T : UiNode => Find(name) switch
    {
        T part => part,
        null => throw new InvalidOperationException($"\"{Name}\" has no part \"{name}\"."),
        var other => throw new InvalidCastException($"\"{name}\" of \"{Name}\" is a {other.GetType().Name}, not a {typeof(T).Name}."),
    };

    public UiController AddController(string name, params string[] pages)
    {
        var controller = new UiController(Name, name, pages);
        controllers.Add(controller);
        return controller;
    }

    public UiController Controller(string name) =>
        controllers.Find(controller => controller.Name == name)
        ?? throw new InvalidOperationException($"\"{Name}\" has no controller \"{name}\".");

    /// <summary>The clip of that name played on this component; a missing one ends at once.</summary>
    public UiTransition Transition(string name)
    {
        if (transitions.Find(known => known.Name == name) is { } transition) return transition;
        transitions.Add(transition = new UiTransition(this, name));
        return transition;
    }

    IClipPart? IClipStage.FindPart(string name) => FindClipPart(name);

    /// <summary>The part that a clip calls by this name, which may be that of its member in code.</summary>
    protected virtual IClipPart? FindClipPart(string name)
    {
        if (name is "self" or "root" || name == Name) return this;
        return FindMember(name);
    }

    /// <summary>The part of that name, or the one whose member in code has it.</summary>
    internal UiNode? FindMember(string name) =>
        Find(name) ?? (name.StartsWith("m_", StringComparison.Ordinal) ? Find(PartNames.GetOrAdd(name, static member => member[2..])) : null);

    internal override void AddPictures(HashSet<string> keys)
    {
        if (motion != null) keys.UnionWith(motion.Pictures);
    }

    internal void MarkLayout()
    {
        for (var at = this; at is { NeedsLayout: false }; at = at.Parent) at.NeedsLayout = true;
    }

    internal void Layout()
    {
        if (!NeedsLayout) return;
        // Children first: what arranges them must know their sizes.
        for (var i = 0; i < children.Count; i++)
            if (children[i] is UiComponent component) component.Layout();
        Arrange();
        ground?.Refresh();
        NeedsLayout = false;
    }

    /// <summary>Places the children where the layout does it by rule.</summary>
    protected virtual void Arrange()
    {
    }

    protected override void Draw(Painter painter)
    {
        ground?.Draw(painter);
        if (fading?.Draw(painter) != true) DrawParts(painter);
    }

    internal void DrawParts(Painter painter)
    {
        if (Clips) painter.PushClip(new Rect(0, 0, Width, Height));
        for (var i = 0; i < children.Count; i++) children[i].Paint(painter);
        if (Clips) painter.PopClip();
    }

    protected internal override UiNode? Hit(Vector2 own)
    {
        if (Clips && !Contains(own)) return null;
        for (var i = children.Count - 1; i >= 0; i--)
        {
            var child = children[i];
            if (!child.Touchable || !child.IsShown || (child.IsLeaving && !child.IsHeld)) continue;
            if (!Matrix3x2.Invert(child.Place, out var back)) continue;
            if (child.IsHeld)
            {
                if (child.Contains(Vector2.Transform(own, back))) return child;
                continue;
            }
            if (child.Hit(Vector2.Transform(own, back)) is { } hit) return hit;
        }
        return (Opaque || Listens) && Contains(own) ? this : null;
    }

    protected override void OnResize(float moreWidth, float moreHeight)
    {
        for (var i = 0; i < children.Count; i++) children[i].ParentResized(moreWidth, moreHeight);
        MarkLayout();
    }

    protected override void OnDestroy()
    {
        clipSet?.Dispose();
        EndFading();
        EndGround();
        while (children.Count > 0)
        {
            var child = children[^1];
            children.RemoveAt(children.Count - 1);
            child.Parent = null;
            child.End();
        }
    }

    private void EndFading()
    {
        if (fading == null) return;
        UiRoot.Current.Fadings.Remove(fading);
        fading.Dispose();
        fading = null;
    }

    private void EndGround()
    {
        if (ground == null) return;
        UiRoot.Current.Grounds.Remove(ground);
        ground.Dispose();
        ground = null;
    }

    /// <summary>The nearest place to the wished one that keeps the siblings sorted by their order.</summary>
    private int InOrder(int index, UiNode child)
    {
        index = Math.Clamp(index, 0, children.Count);
        while (index > 0 && children[index - 1].SortingOrder > child.SortingOrder) index--;
        while (index < children.Count && children[index].SortingOrder < child.SortingOrder) index++;
        return index;
    }

    private UiNode? FindOwn(string name)
    {
        foreach (var child in children)
            if (child is UiComponent { IsUnit: false } group && (group.Child(name) ?? group.FindOwn(name)) is { } found) return found;
        return null;
    }

    private UiNode? FindDeep(string name)
    {
        foreach (var child in children)
            if (child is UiComponent component && component.Find(name) is { } found) return found;
        return null;
    }
}
