using System.Xml.Linq;

namespace Tern.Engine.Ui;

/// <summary>The layout of one component, ready to be built any number of times.</summary>
internal sealed class UiTemplate(string package, XElement layout)
{
    private static readonly Dictionary<string, Func<UiNode>> Kinds = new()
    {
        ["component"] = static () => new UiComponent(),
        ["label"] = static () => new UiComponent(),
        ["group"] = static () => new UiComponent(),
        ["row"] = static () => new UiStack(),
        ["column"] = static () => new UiStack { IsColumn = true },
        ["button"] = static () => new UiButton(),
        ["toggle"] = static () => new UiButton { IsToggle = true },
        ["progress"] = static () => new UiProgressBar(),
        ["slider"] = static () => new UiSlider(),
        ["scroll"] = static () => new UiScroll(),
        ["list"] = static () => new UiList(),
        ["image"] = static () => new UiImage(),
        ["loader"] = static () => new UiLoader(),
        ["text"] = static () => new UiText(),
        ["richtext"] = static () => new UiRichText(),
        ["input"] = static () => new UiTextInput(),
        ["graph"] = static () => new UiGraph(),
        ["holder"] = static () => new UiHolder(),
    };

    public UiComponent NewNode() => (UiComponent)Kinds[layout.Name.LocalName]();

    public void Build(UiComponent component)
    {
        component.Name = (string)layout.Attribute("name")!;
        Apply(component, layout, null);
        AddParts(component, layout);
        component.ApplyPages();
        component.Layout();
    }

    private static string Value(XAttribute attribute) => attribute.Value;

    private static float[] Numbers(string text) => [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(UiStyles.Number)];

    private void AddParts(UiComponent parent, XElement element)
    {
        foreach (var controller in element.Elements("controller"))
            parent.AddController((string)controller.Attribute("name")!, ((string)controller.Attribute("pages")!).Split(' '));
        foreach (var part in element.Elements())
        {
            if (part.Name.LocalName is "controller" or "page" or "transition") continue;
            var node = part.Name == "use" ? Use((string)part.Attribute("of")!) : Kinds[part.Name.LocalName]();
            node.Name = (string?)part.Attribute("name") ?? "";
            parent.Add(node);
            Apply(node, part, Owner(parent));
            if (node is not UiComponent component) continue;
            if (node is UiButton button && part.Name != "use") AddFace(button, part);
            AddParts(component, part);
        }
    }

    /// <summary>The component whose controllers a part follows: groups and rows have none of their own.</summary>
    private static UiComponent Owner(UiComponent at)
    {
        while (at.Controllers.Count == 0 && at.Parent != null) at = at.Parent;
        return at;
    }

    private UiComponent Use(string address) => UiPackages.Current.Create(address.Contains('/') ? address : $"{package}/{address}");

    private static void Apply(UiNode node, XElement element, UiComponent? owner)
    {
        foreach (var attribute in element.Attributes()) Apply(node, attribute.Name.LocalName, Value(attribute), owner);
        if (owner == null) return;
        foreach (var page in element.Elements("page"))
        {
            var (controller, pages) = Condition(owner, (string)page.Attribute("when")!);
            foreach (var attribute in page.Attributes())
            {
                if (attribute.Name == "when") continue;
                var (name, value) = (attribute.Name.LocalName, attribute.Value);
                node.Pages.When(controller, pages, () => Apply(node, name, value, owner));
            }
        }
    }

    private static (UiController Controller, int[] Pages) Condition(UiComponent owner, string text)
    {
        var parts = text.Split('=');
        for (var at = owner; at != null; at = at.Parent)
        {
            if (at.Controllers.FirstOrDefault(controller => controller.Name == parts[0]) is not { } controller) continue;
            return (controller, [.. parts[1].Split(',').Select(controller.IndexOf)]);
        }
        throw new InvalidOperationException($"\"{owner.Name}\" has no controller \"{parts[0]}\".");
    }

    private static void Apply(UiNode node, string name, string value, UiComponent? owner)
    {
        var styles = UiPackages.Current.Styles;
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
            case "x": node.X = UiStyles.Number(value); break;
            case "y": node.Y = UiStyles.Number(value); break;
            case "anchor":
                var anchors = value.Split(' ');
                node.AnchorX = Enum.Parse<UiAnchor>(anchors[0], true);
                node.AnchorY = Enum.Parse<UiAnchor>(anchors[^1], true);
                break;
            case "pivot":
                var pivot = Numbers(value);
                node.Pivot = new(pivot[0], pivot[1]);
                break;
            case "scale": node.Scale = new(UiStyles.Number(value)); break;
            case "turn": node.Rotation = UiStyles.Number(value); break;
            case "alpha": node.Alpha = UiStyles.Number(value); break;
            case "tint": node.Tint = UiStyles.ReadColor(value); break;
            case "visible": node.Visible = value == "true"; break;
            case "touch": node.Touchable = value == "true"; break;
            case "when":
                foreach (var condition in value.Split(' '))
                {
                    var (controller, pages) = Condition(owner!, condition);
                    node.Pages.ShowIn(controller, pages);
                }
                break;
            default:
                ApplyOwn(node, name, value, styles);
                break;
        }
    }

    private static void ApplyOwn(UiNode node, string name, string value, UiStyles styles)
    {
        switch (node, name)
        {
            case (UiImage image, "picture"): image.Picture = value; break;
            case (UiImage image, "fill"): image.FillAmount = UiStyles.Number(value); break;
            case (UiImage image, "flip"): image.FlipX = value == "true"; break;
            case (UiImage image, "light"): image.IsLight = value == "true"; break;
            case (UiGraph graph, "color"): graph.Color = UiStyles.ReadColor(value); break;
            case (UiGraph graph, "bottom"): graph.Bottom = UiStyles.ReadColor(value); break;
            case (UiGraph graph, "blocks"): graph.Blocks = value == "true"; break;
            case (UiText text, "style"): text.Style = styles.Text(value); break;
            case (UiTextInput input, "prompt"): input.Prompt = Words(value); break;
            case (UiTextInput input, "length"): input.MaxLength = int.Parse(value); break;
            case (UiText text, "text"): text.Text = Words(value); break;
            case (UiText text, "hugs"): text.Hugs = value == "true"; break;
            case (UiText text, "least"): text.MinScale = UiStyles.Number(value); break;
            case (UiText text, "stands"): text.AlignY = Enum.Parse<UiAnchor>(value, true); break;
            case (UiText text, "color" or "align" or "outline" or "outlineColor" or "drop" or "lineHeight" or "digits" or "font"):
                text.Style = UiStyles.With(text.Style, name, value);
                break;
            case (UiText text, "high"): text.Style = text.Style with { Size = UiStyles.Number(value) }; break;
            case (UiButton button, "look"): button.Look = styles.Button(value, button.Height); break;
            case (UiButton button, "sound"): button.Sound = value == "none" ? null : value; break;
            case (UiButton button, "selected"): button.Selected = value == "true"; break;
            case (UiButton button, "enabled"): button.Enabled = value == "true"; break;
            case (UiButton button, "text"): button.Text = Words(value); break;
            case (UiProgressBar bar, "max"): bar.Max = UiStyles.Number(value); break;
            case (UiProgressBar bar, "value"): bar.Value = UiStyles.Number(value); break;
            case (UiProgressBar bar, "least"): bar.LeastFill = UiStyles.Number(value); break;
            case (UiList list, "item"): list.Item = value; break;
            case (UiList list, "gap"): list.Gap = UiStyles.Number(value); break;
            case (UiList list, "perLine"): list.PerLine = int.Parse(value); break;
            case (UiList list, "margin"): list.Margin = UiStyles.Number(value); break;
            case (UiScroll scroll, "horizontal"): scroll.IsHorizontal = value == "true"; break;
            case (UiScroll scroll, "paged"): scroll.IsPaged = value == "true"; break;
            case (UiStack stack, "gap"): stack.Gap = UiStyles.Number(value); break;
            case (UiStack stack, "lineGap"): stack.LineGap = UiStyles.Number(value); break;
            case (UiStack stack, "perLine"): stack.PerLine = int.Parse(value); break;
            case (UiStack stack, "align"): stack.Align = Enum.Parse<UiAnchor>(value, true); break;
            case (UiStack stack, "across"): stack.AlignAcross = Enum.Parse<UiAnchor>(value, true); break;
            case (UiStack stack, "hugs"): stack.Hugs = value == "true"; break;
            case (UiComponent component, "clips"): component.Clips = value == "true"; break;
            case (UiComponent component, "opaque"): component.Opaque = value == "true"; break;
            case (UiComponent component, "motion"):
                component.Motion = ClipFile.Open(Assets.Current.PathOf($"motion/{value}.json"));
                break;
        }
    }

    /// <summary>"@key" is a text of the player's language, anything else itself.</summary>
    private static string Words(string value) => value.StartsWith('@') ? UiRoot.Current.Translate(value[1..]) : value;

    /// <summary>A button written in one line gets its face, its icon and its title.</summary>
    private static void AddFace(UiButton button, XElement element)
    {
        if ((string?)element.Attribute("look") is not { } look) return;
        if (!element.Elements().Any(static part => (string?)part.Attribute("name") == "bg"))
        {
            var face = new UiImage { Name = "bg" };
            button.Insert(0, face);
            face.Fill();
        }
        var icon = (string?)element.Attribute("icon");
        var text = (string?)element.Attribute("text");
        var high = button.Height * 0.62f;
        if (icon != null)
        {
            var width = text == null ? button.Width : high;
            var picture = new UiLoader { Name = "icon", Picture = icon };
            button.Add(picture);
            picture.SetSize(high, high);
            picture.SetPosition(text == null ? (width - high) / 2 : 36, (button.Height - high) / 2 - 2);
        }
        if (text != null)
        {
            var styles = UiPackages.Current.Styles;
            var style = styles.Text((string?)element.Attribute("style") ?? $"button.{look}");
            if (element.Attribute("style") == null && button.Height <= 124) style = style with { Size = MathF.Min(48, button.Height * 0.46f) };
            var title = new UiText { Name = "title", Style = style };
            button.Add(title);
            var left = icon == null ? 24 : 36 + high + 8;
            title.SetSize(button.Width - left - 24, button.Height - 16);
            title.SetPosition(left, 4);
            title.AnchorX = UiAnchor.Stretch;
            title.Text = Words(text);
        }
        button.Look = UiPackages.Current.Styles.Button(look, button.Height);
    }
}
