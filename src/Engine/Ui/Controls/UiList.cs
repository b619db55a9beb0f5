namespace Tern.Engine.Ui;

/// <summary>
/// Rows or cells of one kind, as many as there are data. Only those in view exist; they are used again while the list
/// scrolls. A part that the layout writes into the list stands before the first item and scrolls along.
/// </summary>
public class UiList : UiScroll
{
    private readonly Dictionary<int, UiNode> shown = [];
    private readonly Stack<UiNode> spare = new();
    private readonly List<int> leaving = [];
    private int count;
    private float itemLength, itemBreadth;
    private UiNode? head;
    private float headStart;
    private bool stale = true;

    /// <summary>The component that each item is made of, as "Package/Name".</summary>
    public string Item { get; set; } = "";

    /// <summary>Makes an item where no component of a package serves.</summary>
    public Func<UiNode>? ItemProvider { get; set; }

    /// <summary>Fills an item with the data of its index.</summary>
    public Action<int, UiNode>? ItemRenderer { get; set; }

    public event Action<int, UiNode>? ItemClicked;

    public float Gap { get; set; } = 24;

    /// <summary>Cells beside each other.</summary>
    public int PerLine { get; set; } = 1;

    /// <summary>Where the cells of a line stand that is not full.</summary>
    public UiAnchor Align { get; set; }

    /// <summary>Room before the first and behind the last item.</summary>
    public float Margin { get; set; }

    /// <summary>Further room behind the last item, where something lies over the end of the list.</summary>
    public float Foot { get; set; }

    /// <summary>After the last item comes the first again.</summary>
    public bool Loops { get; set; }

    public int ItemCount
    {
        get => count;
        set
        {
            count = value;
            Refresh();
        }
    }

    protected override float ContentLength
    {
        get
        {
            if (Loops && count > 0) return float.MaxValue / 4;
            Measure();
            var lines = (count + PerLine - 1) / PerLine;
            return lines == 0 && head == null ? 0 : Lead + Math.Max(lines * (itemLength + Gap) - Gap, 0) + Margin + Foot;
        }
    }

    /// <summary>Where the first item begins.</summary>
    private float Lead => head == null ? Margin : headStart + (IsHorizontal ? head.Width : head.Height) + Gap;

    protected override float MinOffset => Loops && count > 0 ? -ContentLength : 0;

    /// <summary>Renders all items anew.</summary>
    public void Refresh()
    {
        stale = true;
        MarkLayout();
    }

    public void ScrollToItem(int index, float seconds = 0.3f) => ScrollTo(MiddleOf(index) + Offset - Window / 2, seconds);

    /// <summary>Where the middle of an item lies in the window, also while it is out of view.</summary>
    public float MiddleOf(int index)
    {
        Measure();
        return Lead + index / PerLine * (itemLength + Gap) + itemLength / 2 - Offset;
    }

    public UiNode? ItemAt(int index) => shown.GetValueOrDefault(index);

    protected override void Arrange()
    {
        Measure();
        if (stale)
        {
            foreach (var item in shown.Values) Release(item);
            shown.Clear();
            stale = false;
        }
        if (head != null && IsHorizontal) head.X = headStart - Offset;
        else if (head != null) head.Y = headStart - Offset;
        if (count == 0 || itemLength <= 0) return;
        var pitch = itemLength + Gap;
        var first = (int)MathF.Floor((Offset - Lead) / pitch);
        var last = (int)MathF.Floor((Offset - Lead + Window) / pitch);
        if (!Loops) (first, last) = (Math.Max(0, first), Math.Min(last, (count - 1) / PerLine));
        foreach (var index in shown.Keys)
            if (LineOf(index) < first || LineOf(index) > last) leaving.Add(index);
        foreach (var index in leaving)
        {
            Release(shown[index]);
            shown.Remove(index);
        }
        leaving.Clear();
        for (var line = first; line <= last; line++)
            for (var column = 0; column < PerLine; column++) Show(line, column, pitch);
    }

    protected override void OnDestroy()
    {
        foreach (var item in spare) item.End();
        spare.Clear();
        base.OnDestroy();
    }

    private int LineOf(int index) => (int)MathF.Floor((float)index / PerLine);

    private void Show(int line, int column, float pitch)
    {
        var index = line * PerLine + column;
        if (!Loops && index >= count) return;
        if (!shown.TryGetValue(index, out var item))
        {
            item = spare.Count > 0 ? spare.Pop() : MakeItem();
            Add(item);
            shown.Add(index, item);
            ItemRenderer?.Invoke(Loops ? ((index % count) + count) % count : index, item);
            // The children of the list have had their turn already.
            (item as UiComponent)?.Layout();
        }
        var along = Lead + line * pitch - Offset;
        var breadth = IsHorizontal ? Height : Width;
        var between = PerLine > 1 ? (breadth - PerLine * itemBreadth) / (PerLine - 1) : 0;
        var across = PerLine > 1 ? column * (itemBreadth + between) : (breadth - itemBreadth) / 2;
        var missing = Loops ? 0 : PerLine - Math.Min(PerLine, count - line * PerLine);
        if (missing > 0 && Align != UiAnchor.Start) across += missing * (itemBreadth + between) * (Align == UiAnchor.End ? 1 : 0.5f);
        if (IsHorizontal) item.SetPosition(along, across);
        else item.SetPosition(across, along);
    }

    private void Release(UiNode item)
    {
        Remove(item);
        spare.Push(item);
    }

    private void Measure()
    {
        if (itemLength > 0 || (Item.Length == 0 && ItemProvider == null)) return;
        // No item is in the list yet.
        if (Children.Count > 0)
        {
            head = Children[0];
            headStart = IsHorizontal ? head.X : head.Y;
        }
        var item = MakeItem();
        (itemLength, itemBreadth) = IsHorizontal ? (item.Width, item.Height) : (item.Height, item.Width);
        spare.Push(item);
    }

    private UiNode MakeItem()
    {
        var item = ItemProvider?.Invoke() ?? UiPackages.Current.Create(Item);
        if (item is UiButton button) button.Click += () => Tell(item);
        return item;
    }

    private void Tell(UiNode item)
    {
        foreach (var (index, node) in shown)
        {
            if (node != item) continue;
            ItemClicked?.Invoke(Loops ? ((index % count) + count) % count : index, item);
            return;
        }
    }
}
