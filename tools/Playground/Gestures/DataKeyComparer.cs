namespace Tern.Playground;

/// <summary>Sorts keys like "w2" and "w10" by their number: shorter ones first, equally long ones by their characters.</summary>
public sealed class DataKeyComparer : IComparer<string>
{
    public int Compare(string? x, string? y)
    {
        var length = (x?.Length ?? 0).CompareTo(y?.Length ?? 0);
        return length != 0 ? length : string.CompareOrdinal(x, y);
    }
}
