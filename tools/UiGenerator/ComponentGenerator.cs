using System.Collections.Immutable;
using System.Text;
using System.Xml;
using System.Xml.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Tern.UiGenerator;

/// <summary>
/// Makes a class of each layout, with a member for each named part and the name of each page, so that a screen that asks for
/// what is missing or renamed does not compile.
/// </summary>
[Generator]
public sealed class ComponentGenerator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor BadLayout = new("TUI001", "A layout is wrong", "{0}", "Layout", DiagnosticSeverity.Error, true);

    private static readonly Dictionary<string, string> Kinds = new()
    {
        ["component"] = "UiComponent",
        ["label"] = "UiLabel",
        ["group"] = "UiComponent",
        ["row"] = "UiStack",
        ["column"] = "UiStack",
        ["button"] = "UiButton",
        ["toggle"] = "UiButton",
        ["progress"] = "UiProgressBar",
        ["slider"] = "UiSlider",
        ["scroll"] = "UiScroll",
        ["list"] = "UiList",
        ["image"] = "UiImage",
        ["loader"] = "UiLoader",
        ["text"] = "UiText",
        ["richtext"] = "UiRichText",
        ["input"] = "UiTextInput",
        ["graph"] = "UiGraph",
        ["backdrop"] = "UiBackdrop",
        ["holder"] = "UiHolder",
    };

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var layouts = context.AdditionalTextsProvider
            .Where(static file => file.Path.EndsWith(".xml", StringComparison.OrdinalIgnoreCase) || IsRooms(file.Path) || IsTable(file.Path))
            .SelectMany(static (file, cancel) => Read(file, cancel))
            .Collect();
        context.RegisterSourceOutput(layouts, static (output, all) => Write(output, all));
    }

    private static bool IsRooms(string path) => path.Replace('\\', '/').EndsWith(RoomLayouts.Source, StringComparison.Ordinal);

    private static bool IsTable(string path) => Path.GetFileName(path) == ClassTable.FileName;

    private static IEnumerable<Layout> Read(AdditionalText file, CancellationToken cancel)
    {
        var package = Path.GetFileName(Path.GetDirectoryName(file.Path))!;
        var text = file.GetText(cancel)?.ToString() ?? "";
        try
        {
            if (IsRooms(file.Path)) return [.. RoomLayouts.Read(text).Select(room => new Layout(file.Path, RoomLayouts.Package, room, null))];
            if (IsTable(file.Path)) return [.. ClassTable.Read(text).Select(component => new Layout(file.Path, package, component, null))];
            var root = XDocument.Parse(text, LoadOptions.SetLineInfo).Root!;
            return [new Layout(file.Path, package, root, null)];
        }
        catch (XmlException e)
        {
            return [new Layout(file.Path, package, null, (e.LineNumber, e.Message))];
        }
    }

    private static void Write(SourceProductionContext output, ImmutableArray<Layout> all)
    {
        var components = new Dictionary<string, Layout>();
        var undrawn = new Dictionary<string, XElement>();
        foreach (var layout in all.OrderBy(static layout => IsTable(layout.Path)))
        {
            if (layout.Error is { } error) Report(output, layout.Path, error.Line, error.Message);
            else if (layout.Root!.Name == "styles") continue;
            else if (layout.Name.Length == 0) Report(output, layout.Path, Line(layout.Root), "A component needs a name: that of its file.");
            else if (components.ContainsKey(layout.Name) && IsTable(layout.Path)) undrawn[layout.Name] = layout.Root;
            else if (components.ContainsKey(layout.Name)) Report(output, layout.Path, Line(layout.Root), $"There are two components \"{layout.Name}\".");
            else components.Add(layout.Name, layout);
        }
        foreach (var layout in components.Values.OrderBy(static layout => layout.Name, StringComparer.Ordinal))
            output.AddSource($"SUI{layout.Name}.g.cs", SourceText.From(Class(output, layout, undrawn.TryGetValue(layout.Name, out var more) ? [layout.Root!, more] : [layout.Root!], components), Encoding.UTF8));
        foreach (var package in components.Values.GroupBy(static layout => layout.Package))
            output.AddSource($"{package.Key}Binder.g.cs", SourceText.From(Binder(package.Key, package), Encoding.UTF8));
    }

    private static string Binder(string package, IEnumerable<Layout> layouts)
    {
        var code = new StringBuilder("#nullable enable\nusing Tern.Engine.Ui;\n\nnamespace tern.Game;\n\n");
        code.Append($"/// <summary>Makes the components of \"{package}\" instances of their classes.</summary>\n");
        code.Append($"public sealed class {package}Binder\n{{\n    public static void BindAll()\n    {{\n");
        foreach (var layout in layouts.OrderBy(static layout => layout.Name, StringComparer.Ordinal))
            code.Append($"        UiPackages.Current.Register(SUI{layout.Name}.URL, static () => new SUI{layout.Name}());\n");
        return code.Append("    }\n}\n").ToString();
    }

    private static string Class(SourceProductionContext output, Layout layout, XElement[] roots, Dictionary<string, Layout> components)
    {
        var members = new StringBuilder();
        var binding = new StringBuilder();
        var names = new HashSet<string>();
        var position = 0;
        foreach (var root in roots) Controllers(root);
        foreach (var root in roots) Parts(root);
        foreach (var root in roots) Transitions(root);
        var code = new StringBuilder("#nullable enable\nusing System.Collections.Generic;\nusing Tern.Engine.Ui;\n\nnamespace tern.Game;\n\n");
        code.Append($"public partial class SUI{layout.Name} : {BaseOf(layout.Root!)}, IUiBound, IUiLayout\n{{\n");
        code.Append($"    public const string URL = \"ui://{layout.Package}/{layout.Name}\";\n\n");
        code.Append("    static string IUiLayout.Address => URL;\n\n");
        code.Append(members);
        code.Append($"\n    public static SUI{layout.Name}? CreateInstance() => (SUI{layout.Name}?)UiPackages.Current.TryCreate(URL);\n");
        code.Append("\n    void IUiBound.BindParts(IReadOnlyList<UiNode> parts)\n    {\n").Append(binding).Append("        OnBound();\n    }\n");
        code.Append("\n    partial void OnBound();\n}\n");
        return code.ToString();

        void Controllers(XElement element)
        {
            foreach (var controller in element.Elements("controller"))
            {
                Member(controller, "UiController", "Controller(\"{0}\")");
                if (controller.Attribute("pages") == null) Report(output, layout.Path, Line(controller), "A controller needs pages.");
                Pages(controller, "");
            }
        }

        void Pages(XElement controller, string owner)
        {
            foreach (var page in Words(controller, "pages"))
                members.Append($"    public const string {owner}{(string?)controller.Attribute("name")}_{page} = \"{page}\";\n");
        }

        void Transitions(XElement element)
        {
            foreach (var transition in element.Elements("transition")) Member(transition, "UiTransition", "Transition(\"{0}\")");
        }

        void Parts(XElement element)
        {
            foreach (var part in element.Elements())
            {
                var kind = part.Name.LocalName;
                if (kind is "controller" or "page" or "transition") continue;
                var type = kind == "use" ? Used(part) : Kinds.TryGetValue(kind, out var known) ? known : null;
                if (type == null)
                {
                    Report(output, layout.Path, Line(part), $"There is no kind of part \"{kind}\".");
                    continue;
                }
                if (part.Attribute("name") is { } name)
                {
                    Member(part, type, $"({type})parts[{position++}]");
                    foreach (var controller in part.Elements("controller")) Pages(controller, name.Value + "_");
                }
                if (kind != "use") Parts(part);
            }
        }

        string? Used(XElement part)
        {
            var of = (string?)part.Attribute("of") ?? "";
            var name = of.Substring(of.IndexOf('/') + 1);
            if (!components.TryGetValue(name, out var used))
            {
                Report(output, layout.Path, Line(part), $"There is no component \"{of}\".");
                return "UiComponent";
            }
            if (of != $"{used.Package}/{name}" && (of != name || used.Package != layout.Package))
                Report(output, layout.Path, Line(part), $"There is no component \"{of}\": it is \"{used.Package}/{name}\".");
            foreach (var element in part.Elements("page").Prepend(part))
                foreach (var page in Words(element, "set"))
                    if (!used.Root!.Elements("controller").Any(controller => Words(controller, "pages").Any(known => page == $"{(string?)controller.Attribute("name")}={known}")))
                        Report(output, layout.Path, Line(element), $"\"{name}\" has no page \"{page}\".");
            return "SUI" + name;
        }

        void Member(XElement part, string type, string value)
        {
            if ((string?)part.Attribute("name") is not { Length: > 0 } name)
            {
                Report(output, layout.Path, Line(part), $"A {part.Name} needs a name.");
                return;
            }
            if (!names.Add(name))
            {
                if (name is not ("bg" or "title" or "icon")) Report(output, layout.Path, Line(part), $"The name \"{name}\" stands twice.");
                return;
            }
            if (type == "UiController" || type == "UiTransition" || name.All(static letter => char.IsLetterOrDigit(letter) || letter == '_'))
            {
                members.Append($"    public {type} m_{name} {{ get; private set; }} = null!;\n");
                binding.Append($"        m_{name} = {string.Format(value, name)};\n");
            }
            else
            {
                Report(output, layout.Path, Line(part), $"\"{name}\" is no name for a member.");
            }
        }
    }

    private static string BaseOf(XElement root) => Kinds.TryGetValue(root.Name.LocalName, out var kind) ? kind : "UiComponent";

    private static string[] Words(XElement element, string attribute) =>
        ((string?)element.Attribute(attribute) ?? "").Split([' '], StringSplitOptions.RemoveEmptyEntries);

    private static int Line(XElement element) => ((IXmlLineInfo)element).LineNumber;

    private static void Report(SourceProductionContext output, string path, int line, string message)
    {
        var at = new LinePosition(Math.Max(0, line - 1), 0);
        output.ReportDiagnostic(Diagnostic.Create(BadLayout, Location.Create(path, default, new LinePositionSpan(at, at)), message));
    }

    private sealed class Layout(string path, string package, XElement? root, (int Line, string Message)? error)
    {
        public string Path { get; } = path;

        public string Package { get; } = package;

        public XElement? Root { get; } = root;

        public (int Line, string Message)? Error { get; } = error;

        public string Name => (string?)Root?.Attribute("name") ?? "";
    }
}
