namespace Tern.Engine.Ui;

/// <summary>Places its visible children one after the other: a row, a column, or a grid of equal cells.</summary>
public class UiStack : UiComponent
{
    public bool IsColumn { get; set; }

    /// <summary>Children in a line before the next one begins; 0 for one endless line.</summary>
    public int PerLine { get; set; }

    public float Gap { get; set; }

    public float LineGap { get; set; }

    /// <summary>Where a line that is shorter than the stack stands in it.</summary>
    public UiAnchor Align { get; set; } = UiAnchor.Middle;

    /// <summary>How the children stand across the line.</summary>
    public UiAnchor AlignAcross { get; set; } = UiAnchor.Middle;

    /// <summary>The stack takes the size of its content along the line.</summary>
    public bool Hugs { get; set; }

    protected override void Arrange()
    {
        var shown = Children.Count;
        var perLine = PerLine > 0 ? PerLine : int.MaxValue;
        float across = 0, longest = 0;
        for (var from = 0; from < shown;)
        {
            var (to, length, thickness) = MeasureLine(from, perLine);
            longest = MathF.Max(longest, length);
            var room = Hugs ? length : Along(this);
            var at = Align switch { UiAnchor.Middle => (room - length) / 2, UiAnchor.End => room - length, _ => 0 };
            // One line stands in the middle of the stack, several keep their own thickness.
            var depth = PerLine > 0 ? thickness : Across(this);
            for (var i = from; i < to; i++)
            {
                var child = Children[i];
                if (!child.TakesRoom) continue;
                var free = depth - Across(child);
                var side = across + AlignAcross switch { UiAnchor.Middle => free / 2, UiAnchor.End => free, _ => 0 };
                if (IsColumn) child.SetPosition(side, at);
                else child.SetPosition(at, side);
                at += Along(child) + Gap;
            }
            across += thickness + LineGap;
            from = to;
        }
        if (!Hugs) return;
        if (IsColumn) Height = longest;
        else Width = longest;
    }

    private (int To, float Length, float Thickness) MeasureLine(int from, int perLine)
    {
        var count = 0;
        float length = 0, thickness = 0;
        var to = from;
        for (; to < Children.Count; to++)
        {
            var child = Children[to];
            if (!child.TakesRoom) continue;
            if (count == perLine) break;
            length += Along(child) + (count > 0 ? Gap : 0);
            thickness = MathF.Max(thickness, Across(child));
            count++;
        }
        return (to, length, thickness);
    }

    private float Along(UiNode node) => IsColumn ? node.Height : node.Width;

    private float Across(UiNode node) => IsColumn ? node.Width : node.Height;
}
