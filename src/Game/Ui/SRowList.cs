namespace tern.Game;

/// <summary>
/// A list of the interface whose rows are fetched first, each a record of its own:
/// <code>
/// rows = new(UI.m_list, static (union, row) => row.Text = union.Name);
/// await rows.Load(SViewCtl.Inst.UnionList, rows.Show);
/// </code>
/// While it loads it is empty and waits under a sandglass; the rest of the page stays alive, because of two loads the later
/// one wins. With <see cref="Pin"/> the player's own row never leaves the view.
/// </summary>
/// <typeparam name="TRow">What a row shows.</typeparam>
/// <typeparam name="TItem">The layout of a row.</typeparam>
public sealed class SRowList<TRow, TItem> where TRow : class where TItem : UiComponent
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SRowList<TRow, TItem>));

    private readonly UiList list;
    private readonly Action<TRow, TItem> fill;
    private UiComponent? waiting;
    private TItem? pin;
    private Predicate<TRow> isOwn = static _ => false;
    private int loads;
    private int ownIndex;
    private float below;

    /// <param name="aList">Its items are those of the rows.</param>
    /// <param name="aFill">Writes a row. The same item shows others later, so it must set all that differs between rows.</param>
    public SRowList(UiList aList, Action<TRow, TItem> aFill)
    {
        (list, fill) = (aList, aFill);
        list.ItemRenderer = (index, item) => Fill(Rows[index], (TItem)item);
        list.Scrolled += PlacePin;
    }

    public IReadOnlyList<TRow> Rows { get; private set; } = [];

    public bool IsLoading => waiting != null;

    /// <summary>
    /// Keeps the player's own row in view: where it belongs while the list shows that place, else at the edge behind which it
    /// lies.
    /// </summary>
    /// <param name="aPin">Lies over the list, in the same parent.</param>
    /// <param name="aIsOwn">Whether a row is the player's.</param>
    /// <param name="aBelow">So far above the list's end it stays, where something else covers that.</param>
    public void Pin(TItem aPin, Predicate<TRow> aIsOwn, float aBelow = 0)
    {
        (pin, isOwn, below) = (aPin, aIsOwn, aBelow);
        pin.Visible = false;
    }

    /// <summary>Fetches what the list shows. An answer that comes after a later load has begun is dropped.</summary>
    /// <param name="aFetch">Brings it.</param>
    /// <param name="aTake">Shows it, with whatever else of the page depends on it.</param>
    public async Task Load<T>(Func<Task<T>> aFetch, Action<T> aTake)
    {
        var load = ++loads;
        var fetch = aFetch();
        // What is there already comes without a flicker.
        if (!fetch.IsCompletedSuccessfully) Wait();
        try
        {
            var answer = await fetch;
            if (load == loads && !list.IsDestroyed) aTake(answer);
        }
        finally
        {
            if (load == loads) EndWaiting();
        }
    }

    /// <summary>Shows other rows; a running load no longer matters.</summary>
    /// <param name="aRows">From the first.</param>
    public void Show(IReadOnlyList<TRow> aRows) => Show(aRows, null);

    /// <param name="aRows">From the first.</param>
    /// <param name="aOwn">The player's own row, should it not be among them: it comes after them all. None for a player who has none.</param>
    public void Show(IReadOnlyList<TRow> aRows, TRow? aOwn)
    {
        loads++;
        EndWaiting();
        Rows = aRows;
        ownIndex = aRows.ToList().FindIndex(isOwn);
        var own = ownIndex < 0 ? aOwn : aRows[ownIndex];
        if (pin != null) list.Foot = below + (ownIndex < 0 && own != null ? pin.Height : 0);
        list.ItemCount = aRows.Count;
        // A shorter list ends earlier.
        list.ScrollTo(list.Offset, 0);
        if (pin == null) return;
        if (own != null) Fill(own, pin);
        else pin.Visible = false;
        PlacePin();
    }

    /// <summary>Empties the list and begins at its top again.</summary>
    public void Clear()
    {
        list.Offset = 0;
        Show([]);
    }

    private void Fill(TRow row, TItem item)
    {
        try
        {
            fill(row, item);
            item.Visible = true;
        }
        catch (Exception error)
        {
            // One broken row must not take the others along.
            item.Visible = false;
            logger.Error("A row could not be shown.", error);
        }
    }

    private void PlacePin()
    {
        if (pin == null) return;
        var lowest = list.Height - pin.Height - below;
        var place = ownIndex < 0 ? lowest : list.MiddleOf(ownIndex) - pin.Height / 2;
        pin.Y = list.Y + Math.Clamp(place, 0, lowest);
    }

    private void Wait()
    {
        Rows = [];
        list.ItemCount = 0;
        if (pin != null) pin.Visible = false;
        if (waiting != null) return;
        waiting = SUIWaiting.CreateInstance()!;
        list.Parent!.Add(waiting);
        waiting.SetPosition(list.X + (list.Width - waiting.Width) / 2, list.Y + (list.Height - waiting.Height) / 2);
    }

    private void EndWaiting()
    {
        waiting?.Destroy();
        waiting = null;
    }
}
