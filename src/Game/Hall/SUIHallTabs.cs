using Color = Microsoft.Xna.Framework.Color;

namespace tern.Game;

public partial class SUIHallTabs
{
    /// <summary>Places the tabs that are there side by side, in the middle of the counter.</summary>
    protected override void Arrange()
    {
        base.Arrange();
        // The layout arranges itself before its parts have their members.
        var tabs = Part<UiComponent>("places").Children.OfType<SUIHallTab>().Where(static tab => tab.TakesRoom).ToArray();
        var x = (Width - tabs.Sum(static tab => tab.Width)) / 2;
        foreach (var tab in tabs)
        {
            tab.SetPosition(x, 0);
            x += tab.Width;
        }
        for (var i = 0; i < tabs.Length; i++) tabs[i].m_edge.Alpha = i > 0 && !tabs[i].IsCurrent && !tabs[i - 1].IsCurrent ? 1 : 0;
    }
}

public partial class SUIHallTab
{
    private const float Narrow = 196;
    private const float Wide = 296;

    private Room? room;

    public bool IsCurrent { get; private set; }

    public void Select(bool aCurrent)
    {
        if (IsCurrent == aCurrent) return;
        IsCurrent = aCurrent;
        m_badge.Alpha = aCurrent ? 0 : 1;
        ClipSet!.Play(aCurrent ? "Select" : "Normal").Forget();
    }

    public void ShowBadge(string? aText)
    {
        m_badge.Visible = aText != null;
        m_badge.Text = aText ?? "";
    }

    /// <summary>The yellow plate comes with the clip of the current tab.</summary>
    partial void OnBound() => ((IClipPart)m_back).Visible = false;

    /// <summary>The clips widen the tab itself and call its title a label.</summary>
    protected override IClipPart? FindClipPart(string name) => name switch
    {
        "tab" => room ??= new Room(this),
        "label" => m_title,
        _ => base.FindClipPart(name),
    };

    /// <summary>The room that the tab takes on the counter: 0 as all others, 1 as the current one.</summary>
    private sealed class Room(SUIHallTab tab) : IClipPart
    {
        public float Value { get => (tab.Width - Narrow) / (Wide - Narrow); set => tab.Width = Narrow + value * (Wide - Narrow); }

        public float X { get; set; }

        public float Y { get; set; }

        public float ScaleX { get; set; } = 1;

        public float ScaleY { get; set; } = 1;

        public float Rotation { get; set; }

        public float Alpha { get; set; } = 1;

        public Color Tint { get; set; } = Color.White;

        public bool Visible { get; set; } = true;

        public string? Picture { get; set; }
    }
}
