namespace tern.Game;

/// <summary>The stamp of a piece of configuration or content: the text tells versions apart, the number orders them.</summary>
public sealed class SVersion
{
    public string V { get; private set; } = "";

    /// <summary>Unix seconds.</summary>
    public long At { get; private set; }
    public int Num { get; private set; }

    public PbVersion PbData => new() { V = V, At = At, Num = Num };

    public void Setup(PbVersion? aPbData)
    {
        if (aPbData is not null)
            (V, At, Num) = (aPbData.V, aPbData.At, aPbData.Num);
    }

    /// <summary>The end of the text, enough to tell versions apart.</summary>
    public string ShortVersion() => V[Math.Max(V.Length - 6, 0)..];

    public override string ToString() => V.Length == 0 ? $"{Num}" : $"{Num}({ShortVersion()})({STime.ToLocalString(At)})";
}
