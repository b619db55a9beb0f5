using System.Xml.Linq;

namespace Tern.Engine.Ui;

/// <summary>Sets the properties of a node from the attributes of a layout.</summary>
internal static class UiAttributes
{
    public static void Apply(UiNode node, XElement element)
    {
        foreach (var attribute in element.Attributes()) Apply(node, attribute.Name.LocalName, attribute.Value);
    }

    public static void Apply(UiNode node, string name, string value)
    {
        switch (name)
        {
            case "size":
                var size = Numbers(value);
                node.SetSize(size[0], size[1]);
                break;
            case "at":
                var at = Numbers(value);
                node.SetPosition(at[0], at[1]);
                if (at.Length == 4) node.SetSize(at[2], at[3]);
                break;
            case "x": node.X = Number(value); break;
            case "y": node.Y = Number(value); break;
            case "anchor":
                var anchors = value.Split(' ');
                node.AnchorX = Anchor(anchors[0]);
                node.AnchorY = Anchor(anchors[^1]);
                break;
            case "pivot":
                var pivot = Numbers(value);
                node.Pivot = new(pivot[0], pivot[1]);
                break;
            case "scale": node.Scale = new(Number(value)); break;
            case "turn": node.Rotation = Number(value); break;
            case "alpha": node.Alpha = Number(value); break;
            case "tint": node.Tint = UiStyles.ReadColor(value); break;
            case "visible": node.Visible = value == "true"; break;
            case "shown": ((IClipPart)node).Visible = value == "true"; break;
            case "touch": node.Touchable = value == "true"; break;
            case "data": node.Data = value; break;
            default: ApplyOwn(node, name, value); break;
        }
    }

    /// <summary>"@key" is a text of the player's language, anything else itself.</summary>
    public static string Words(string value) => value.StartsWith('@') ? UiRoot.Current.Translate(value[1..]) : value;

    private static void ApplyOwn(UiNode node, string name, string value)
    {
        switch (node, name)
        {
            case (UiImage image, "picture"): image.Picture = value.Length == 0 ? null : value; break;
            case (UiLoader loader, "shadow"): loader.HasShadow = value == "true"; break;
            case (UiImage image, "fill"): image.FillAmount = Number(value); break;
            case (UiImage image, "upward"): image.FillsUpward = value == "true"; break;
            case (UiImage image, "flip"): image.FlipX = value == "true"; break;
            case (UiImage image, "light"): image.IsLight = value == "true"; break;
            case (UiGraph graph, "color"): graph.Color = UiStyles.ReadColor(value); break;
            case (UiGraph graph, "bottom"): graph.Bottom = UiStyles.ReadColor(value); break;
            case (UiGraph graph, "blocks"): graph.Blocks = value == "true"; break;
            case (UiHolder holder, "figure"): holder.Content = ClipFigure.Open(value); break;
            case (UiTextInput input, "prompt"): input.Prompt = Words(value); break;
            case (UiTextInput input, "length"): input.MaxLength = int.Parse(value); break;
            case (UiText text, _): ApplyText(text, name, value); break;
            case (UiButton { Face: { } face }, "look"): face.Look = value; break;
            case (UiButton { Face: { } face }, "high"): face.High = Number(value); break;
            case (UiButton button, "look"): button.Look = UiPackages.Current.Styles.Button(value, button.Size); break;
            case (UiButton button, "escape"): button.HearsEscape = value == "true"; break;
            case (UiButton button, "enter"): button.HearsEnter = value == "true"; break;
            case (UiButton button, "sound"): button.Sound = value == "none" ? null : value; break;
            case (UiButton button, "selected"): button.Selected = value == "true"; break;
            case (UiButton button, "enabled"): button.Enabled = value == "true"; break;
            case (UiProgressBar bar, "max"): bar.Max = Number(value); break;
            case (UiProgressBar bar, "value"): bar.Value = Number(value); break;
            case (UiProgressBar bar, "least"): bar.LeastFill = Number(value); break;
            case (UiProgressBar bar, "tells"): bar.Tells = value; break;
            case (UiList list, "align"): list.Align = Anchor(value); break;
            case (UiList list, "item"): list.Item = value; break;
            case (UiList list, "gap"): list.Gap = Number(value); break;
            case (UiList list, "perLine"): list.PerLine = int.Parse(value); break;
            case (UiList list, "margin"): list.Margin = Number(value); break;
            case (UiList list, "loops"): list.Loops = value == "true"; break;
            case (UiScroll scroll, "horizontal"): scroll.IsHorizontal = value == "true"; break;
            case (UiScroll scroll, "paged"): scroll.IsPaged = value == "true"; break;
            case (UiStack stack, "gap"): stack.Gap = Number(value); break;
            case (UiStack stack, "lineGap"): stack.LineGap = Number(value); break;
            case (UiStack stack, "perLine"): stack.PerLine = int.Parse(value); break;
            case (UiStack stack, "align"): stack.Align = Anchor(value); break;
            case (UiStack stack, "across"): stack.AlignAcross = Anchor(value); break;
            case (UiStack stack, "hugs"): stack.Hugs = value == "true"; break;
            case (UiLabel label, "text"): label.Text = Words(value); break;
            case (UiLabel label, "icon"): label.Picture = value; break;
            case (UiLabel { Title: { } title }, "high" or "style"): ApplyText(title, name, value); break;
            case (UiLabel label, "hugs"): label.Hugs = Number(value); break;
            case (UiComponent component, "clips"): component.Clips = value == "true"; break;
            case (UiComponent component, "opaque"): component.Opaque = value == "true"; break;
            case (UiComponent component, "fades"): component.FadesWhole = value == "whole"; break;
            case (UiComponent component, "ground"): component.IsGround = value == "true"; break;
            case (UiComponent component, "motion"):
                component.Motion = Assets.Current.Clips(value);
                break;
            case (UiComponent component, "set"):
                foreach (var page in value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                    component.Controller(page[..page.IndexOf('=')]).SelectedPage = page[(page.IndexOf('=') + 1)..];
                break;
        }
    }

    private static void ApplyText(UiText text, string name, string value)
    {
        switch (name)
        {
            case "style": text.Style = UiPackages.Current.Styles.Text(value); break;
            case "high": text.Style = UiStyles.Sized(text.Style, Number(value)); break;
            case "text": text.Text = Words(value); break;
            case "hugs":
                if (value != "true") text.MaxWidth = Number(value);
                text.Hugs = true;
                break;
            case "underline": text.Underlined = value == "true"; break;
            case "least": text.MinScale = Number(value); break;
            case "stands": text.AlignY = Anchor(value); break;
            default: text.Style = UiStyles.With(text.Style, name, value); break;
        }
    }

    private static UiAnchor Anchor(string value) => Enum.Parse<UiAnchor>(value, true);

    private static float Number(string value) => UiStyles.Number(value);

    private static float[] Numbers(string text) => [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(UiStyles.Number)];
}
