using System.Xml.Linq;

namespace Tern.Engine.Ui;

/// <summary>The layout of one component, ready to be built any number of times.</summary>
internal sealed class UiTemplate(string package, XElement layout)
{
    private static readonly Dictionary<string, Func<UiNode>> Kinds = new()
    {
        ["component"] = static () => new UiComponent(),
        ["label"] = static () => new UiLabel(),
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
        ["backdrop"] = static () => new UiBackdrop(),
        ["holder"] = static () => new UiHolder(),
    };

    /// <summary>What a part returns to when a page that changed it goes, where the layout gives no value.</summary>
    private static readonly Dictionary<string, string> Defaults = new()
    {
        ["alpha"] = "1",
        ["scale"] = "1",
        ["turn"] = "0",
        ["tint"] = "#FFFFFF",
        ["visible"] = "true",
        ["touch"] = "true",
        ["enabled"] = "true",
        ["selected"] = "false",
        ["fill"] = "1",
        ["flip"] = "false",
        ["text"] = "",
    };

    /// <summary>The addresses of the components that it uses, as often as it does.</summary>
    public IEnumerable<string> Uses => layout.Descendants("use").Select(use => AddressOf((string)use.Attribute("of")!));

    /// <summary>The assets that hold its clips.</summary>
    public IEnumerable<string> Motions => layout.DescendantsAndSelf().Attributes("motion").Select(static motion => motion.Value);

    public UiComponent NewNode() => (UiComponent)Kinds[layout.Name.LocalName]();

    /// <summary>Builds the parts; gives those that have a name, in the order in which the layout writes them.</summary>
    public List<UiNode> Build(UiComponent component)
    {
        var named = new List<UiNode>();
        component.Name = (string)layout.Attribute("name")!;
        component.IsUnit = true;
        UiAttributes.Apply(component, layout);
        AddParts(component, layout, named);
        if (component is UiButton button)
        {
            // Made from a class of its own, it does not know yet which kind it is.
            button.IsToggle = layout.Name.LocalName == "toggle";
            AddFace(button, layout);
        }
        if (layout.Element("page") != null)
        {
            AddPages(component, layout, component);
            foreach (var controller in component.Controllers) controller.Apply();
        }
        // A bar knows its full length from the layout, before anybody stretches it.
        if (component is UiProgressBar bar) bar.Refresh();
        component.Layout();
        UiClipParts.AddMissing(component);
        return named;
    }

    private static void AddPages(UiNode node, XElement element, UiComponent owner)
    {
        if ((string?)element.Attribute("when") is { } conditions)
        {
            foreach (var condition in conditions.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                var (controller, pages) = Condition(owner, condition);
                node.Pages.ShowIn(controller, pages);
            }
        }
        foreach (var group in element.Elements("page").GroupBy(page => Condition(owner, (string)page.Attribute("when")!).Controller))
        {
            var all = Enumerable.Range(0, group.Key.PageCount).ToArray();
            foreach (var name in group.Attributes().Select(static attribute => attribute.Name.LocalName).Where(static name => name != "when").Distinct())
                if (Rest(element, name) is { } rest) node.Pages.When(group.Key, all, () => UiAttributes.Apply(node, name, rest));
            foreach (var page in group)
            {
                var (controller, pages) = Condition(owner, (string)page.Attribute("when")!);
                node.Pages.When(controller, pages, () => UiAttributes.Apply(node, page));
            }
        }
    }

    /// <summary>The value of a part's property outside of the pages that change it.</summary>
    private static string? Rest(XElement element, string name)
    {
        if ((string?)element.Attribute(name) is { } own) return own;
        var place = (string?)element.Attribute("at");
        if (place != null && name is "x" or "y") return place!.Split(' ', StringSplitOptions.RemoveEmptyEntries)[name == "x" ? 0 : 1];
        return Defaults.GetValueOrDefault(name);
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

    /// <summary>A button written in one line gets its face, its icon and its title.</summary>
    private static void AddFace(UiButton button, XElement element)
    {
        if ((string?)element.Attribute("look") is { } look) button.Face = new UiButtonFace(button, element, look);
    }

    private void AddParts(UiComponent parent, XElement element, List<UiNode> named)
    {
        var controllers = element.Elements("controller").Select(controller =>
            parent.AddController((string)controller.Attribute("name")!, ((string)controller.Attribute("pages")!).Split(' ', StringSplitOptions.RemoveEmptyEntries))).ToArray();
        foreach (var part in element.Elements())
        {
            if (part.Name.LocalName is "controller" or "page" or "transition") continue;
            var node = part.Name == "use" ? Use((string)part.Attribute("of")!) : Kinds[part.Name.LocalName]();
            node.Name = (string?)part.Attribute("name") ?? "";
            if (part.Attribute("name") != null) named.Add(node);
            parent.Add(node);
            UiAttributes.Apply(node, part);
            // What a layout puts into a component that it uses lies on top there, without members in code.
            if (part.Name == "use" && part.HasElements) AddParts((UiComponent)node, part, []);
            if (node is UiComponent component && part.Name != "use")
            {
                AddParts(component, part, named);
                if (node is UiButton button) AddFace(button, part);
                if (node is UiProgressBar bar) bar.Refresh();
            }
            AddPages(node, part, parent);
        }
        foreach (var controller in controllers) controller.Apply();
    }

    private UiComponent Use(string address) => UiPackages.Current.Create(AddressOf(address));

    private string AddressOf(string used) => used.Contains('/') ? used : $"{package}/{used}";
}
