/*
 * Wraps a dictionary with string keys and raises CollectionChanged after each real change, so
 * handlers already see the new state. Reading never adds an entry, and writes that change nothing
 * stay silent.
 */
using System.Collections;
using System.Collections.Specialized;
using System.Diagnostics.CodeAnalysis;

namespace tern.Game;

/// <summary>
/// A map that tells of entries added, replaced and removed. A key that is absent reads as the type's default and stays
/// absent.
/// </summary>
public class SObservableDictionary<TValue> : IReadOnlyCollection<KeyValuePair<string, TValue>>, INotifyCollectionChanged
{
    private readonly Dictionary<string, TValue> entries = [];

    public event NotifyCollectionChangedEventHandler? CollectionChanged;

    public int Count => entries.Count;
    public IEnumerable<string> Keys => entries.Keys;
    public IEnumerable<TValue> Values => entries.Values;

    [MaybeNull]
    public TValue this[string key]
    {
        get => entries.TryGetValue(key, out var value) ? value : default;
        set
        {
            var held = entries.TryGetValue(key, out var old);
            // Only a key that is held can be skipped: writing 0 to an absent key of an int map
            // still stores it and raises Add.
            if (held && EqualityComparer<TValue>.Default.Equals(old, value))
                return;
            entries[key] = value!;
            var now = KeyValuePair.Create(key, value!);
            CollectionChanged?.Invoke(this, held
                ? new(NotifyCollectionChangedAction.Replace, now, KeyValuePair.Create(key, old!))
                : new(NotifyCollectionChangedAction.Add, now));
        }
    }

    public bool ContainsKey(string key) => entries.ContainsKey(key);

    /// <summary>
    /// An absent key returns false and raises nothing.
    /// </summary>
    public bool Remove(string key)
    {
        if (!entries.Remove(key, out var old))
            return false;
        CollectionChanged?.Invoke(this, new(NotifyCollectionChangedAction.Remove, KeyValuePair.Create(key, old)));
        return true;
    }

    /// <summary>
    /// Adding an entry during a loop over this map makes the loop throw, so collect the changes
    /// first.
    /// </summary>
    public IEnumerator<KeyValuePair<string, TValue>> GetEnumerator() => entries.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
