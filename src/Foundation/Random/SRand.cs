using System.Numerics;

namespace Quill.Common;

/// <summary>Draws from the host's one generator. The order and number of draws of each operation are fixed.</summary>
public static class SRand
{
    private static Random Generator => SHost.Current.Random;

    public static uint Salt() => (uint)Int(1, 1000000000);

    public static int Int(int aMin, int aMax) => Generator.Next(aMin, aMax);

    public static float Float(float aMin, float aMax) => aMin + (aMax - aMin) * (float)Generator.NextDouble();

    /// <summary>At most, not below: <c>Hit(0)</c> is true once in a hundred.</summary>
    public static bool Hit(int rat, int max = 100) => Int(0, max) <= rat;

    public static Vector3 Direction(float minAngle = 0, float maxAngle = 360)
    {
        var angle = Float(minAngle, maxAngle) * MathF.PI / 180;
        return new Vector3(MathF.Cos(angle), MathF.Sin(angle), 0);
    }

    public static Vector2 InCirque(float minRadius, float maxRadius)
    {
        var angle = Float(0, 6.2831855f);
        var radius = Float(minRadius, maxRadius);
        return new Vector2(radius * MathF.Cos(angle), radius * MathF.Sin(angle));
    }

    public static Vector2 InRect2D(Vector2 center, float size)
    {
        var x = Float(-size, size);
        return center + new Vector2(x, Float(-size, size));
    }

    /// <summary>A point of the outer rectangle that lies outside the inner one.</summary>
    public static Vector2 InRect(Vector2 minSize, Vector2 maxSize)
    {
        var x = Float(-maxSize.X, maxSize.X);
        if (x < -minSize.X || x > minSize.X) return new Vector2(x, Float(-maxSize.Y, maxSize.Y));
        var band = maxSize.Y - minSize.Y;
        var y = Float(-band, band);
        return new Vector2(x, y < 0 ? y - minSize.Y : y + minSize.Y);
    }

    public static int Weighted(int[] weights)
    {
        var left = Int(1, weights.Sum() + 1);
        for (var i = 0; i < weights.Length; i++)
        {
            left -= weights[i];
            if (left < 1) return i;
        }
        return 0;
    }

    /// <summary>Distinct numbers below the second argument, in ascending order.</summary>
    public static int[] ChoiceMany(int aChoiceCount, int aMaxCount)
    {
        var need = Math.Min(aChoiceCount, aMaxCount);
        var chosen = new int[need];
        for (var i = aMaxCount - 1; i >= 0 && need > 0; i--)
            if (Int(0, i + 1) < need) chosen[--need] = i;
        return chosen;
    }

    /// <summary>Distinct items of the list, in its order.</summary>
    public static T[] ChoiceMany<T>(int aChoiceCount, IReadOnlyList<T> aItems)
    {
        var need = Math.Min(aChoiceCount, aItems.Count);
        var chosen = new T[need];
        for (var i = aItems.Count - 1; i >= 0 && need > 0; i--)
            if (Int(0, int.MaxValue) % (i + 1) < need) chosen[--need] = aItems[i];
        return chosen;
    }

    public static T ChoiceOne<T>(IReadOnlyList<T> aItems) => aItems[Int(0, int.MaxValue) % aItems.Count];

    /// <summary>How often each index came up in draws from a deck that is refilled whenever it is empty.</summary>
    public static int[] ChooseMany(int count, int max)
    {
        var deck = Enumerable.Range(0, max).ToArray();
        var drawn = new int[max];
        var left = max;
        for (var i = 0; i < count; i++)
        {
            var at = Int(0, left);
            drawn[deck[at]]++;
            (deck[at], deck[left - 1]) = (deck[left - 1], deck[at]);
            left = left == 1 ? max : left - 1;
        }
        return drawn;
    }

    public static List<T> DisorderItems<T>(IReadOnlyCollection<T> list)
    {
        var mixed = new List<T>(list.Count);
        foreach (var item in list) mixed.Insert(Int(0, mixed.Count + 1), item);
        return mixed;
    }
}

public static class SRandExtend
{
    /// <summary>Mixes all but the first item, which always comes out last; dealing relies on it.</summary>
    public static SPool<T> DisorderItems<T>(IReadOnlyCollection<T> list)
    {
        var mixed = new SPool<T>();
        foreach (var item in list) mixed.Insert(SRand.Int(0, mixed.Count), item);
        return mixed;
    }
}
