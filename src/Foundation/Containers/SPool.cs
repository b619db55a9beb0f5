namespace tern.Game;

/// <summary>A list used as a queue with two ends.</summary>
public class SPool<T> : List<T>
{
    public SPool()
    {
    }

    public SPool(IEnumerable<T> items) : base(items)
    {
    }

    public void Enqueue(T aData) => Add(aData);

    /// <summary>Takes the first item; the type's default from an empty pool.</summary>
    public T? Dequeue()
    {
        if (Count == 0) return default;
        var first = this[0];
        RemoveAt(0);
        return first;
    }

    public void Insert(T aData) => Insert(0, aData);

    /// <summary>Moves an item to the front.</summary>
    public void Ahead(T aData)
    {
        Remove(aData);
        Insert(0, aData);
    }
}

/// <summary>A list that stays in the natural order of its items.</summary>
public class SSortPool<T> : List<T>
{
    public new void Add(T aItem)
    {
        base.Add(aItem);
        Sort();
    }

    public new void Insert(int aIndex, T aItem)
    {
        base.Insert(aIndex, aItem);
        Sort();
    }

    public new void AddRange(IEnumerable<T> aItems)
    {
        base.AddRange(aItems);
        Sort();
    }

    public new void InsertRange(int aIndex, IEnumerable<T> aItems)
    {
        base.InsertRange(aIndex, aItems);
        Sort();
    }

    public void Enqueue(T aData) => Add(aData);

    /// <summary>Takes the smallest item; the type's default from an empty pool.</summary>
    public T? Dequeue()
    {
        if (Count == 0) return default;
        var first = this[0];
        RemoveAt(0);
        return first;
    }
}
