using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine.Ui;

/// <summary>
/// Stars, light and rings that clips show for a moment: the clip file describes them, so no layout has to. They come
/// into being hidden, above the part that carries them, or fill a hidden group that the layout has left empty for them.
/// </summary>
internal static class UiClipParts
{
    private static readonly Color Ink = new(0x4A, 0x1F, 0x3A);

    public static void AddMissing(UiComponent component)
    {
        if (component.Motion is not { } motion) return;
        Vector2? shift = null;
        HashSet<UiComponent> filled = [];
        foreach (var part in motion.Parts.Values)
        {
            if ((part.Picture == null && part.Text == null) || component.FindMember(part.Name) != null) continue;
            var carrier = part.In == null ? component : component.FindMember(part.In) as UiComponent;
            // What hangs on a part that the layout has left out is left out too.
            if (carrier == null) continue;
            if (carrier.Children.Count == 0 && part.In != null && motion.Parts.GetValueOrDefault(part.In) is { Shown: false }) filled.Add(carrier);
            // Whatever else shows from the start is up to the layout.
            if (part.Shown && !filled.Contains(carrier)) continue;
            var node = Make(part);
            var origin = carrier == component ? shift ??= ShiftOf(component, motion) : carrier.Pivot * carrier.Size;
            carrier.Add(node);
            node.SetPosition(origin.X + part.At.X - part.Pivot.X * node.Width, origin.Y + part.At.Y - part.Pivot.Y * node.Height);
        }
    }

    /// <summary>From the clip file's screen to the component: read from a part that both have.</summary>
    private static Vector2 ShiftOf(UiComponent component, ClipFile motion)
    {
        foreach (var part in motion.Parts.Values)
            if (part.In == null && component.FindMember(part.Name) is { } known && known.Parent == component)
                return new Vector2(known.X, known.Y) + known.Pivot * known.Size - part.At;
        return default;
    }

    private static UiNode Make(ClipPart part)
    {
        var size = part.Size ?? new Vector2(100);
        UiNode node;
        if (part.Text != null)
            node = new UiText { Counts = part.Text, Text = string.Format(System.Globalization.CultureInfo.InvariantCulture, part.Text, 0), Style = StyleOf(part) };
        else if (part.Picture!.StartsWith('#')) node = new UiGraph { Color = UiStyles.ReadColor(part.Picture) };
        else node = new UiImage { Picture = part.Picture, FlipX = part.Mirror };
        node.Name = part.Name;
        node.SetSize(size.X, size.Y);
        node.Pivot = part.Pivot;
        node.Scale = new Vector2(part.Scale);
        node.Rotation = part.Turn;
        node.Touchable = false;
        if (part.Tint != null) node.Tint = UiStyles.ReadColor(part.Tint);
        ((IClipPart)node).Visible = part.Shown;
        return node;
    }

    private static TextStyle StyleOf(ClipPart part)
    {
        var style = new TextStyle { Align = TextAlign.Center, Color = part.Outline == null ? Ink : Color.White };
        if (part.Outline == null) return style with { Size = part.TextSize };
        return UiStyles.Sized(style with { Outline = 1, OutlineColor = UiStyles.ReadColor(part.Outline) }, part.TextSize);
    }
}
