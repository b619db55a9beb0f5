using System.Globalization;
using System.IO.Compression;
using System.Xml;
using System.Xml.Linq;
using tern.Game;
using Tern.UiGenerator;

namespace Tern.Pack.Ui;

/// <summary>Puts the layouts of one package into the file that the game loads, and checks every name in them.</summary>
public sealed class LayoutStep(string package) : IPackStep
{
    private static readonly string[] PictureNames = ["picture", "icon", "down", "disabled"];

    private static readonly HashSet<string> Attributes =
    [
        "name", "size", "at", "x", "y", "anchor", "pivot", "scale", "turn", "alpha", "tint", "visible", "shown", "touch", "when", "of", "set", "pages",
        "picture", "icon", "iconSize", "shadow", "fill", "upward", "flip", "light", "color", "bottom", "blocks", "down", "disabled", "press",
        "text", "style", "like", "high", "align", "stands", "hugs", "least", "underline", "digits", "font", "lineHeight", "outline", "outlineColor",
        "drop", "prompt", "length", "look", "sound", "escape", "enter", "selected", "enabled", "max", "value", "tells", "item", "gap", "lineGap", "perLine", "across", "margin",
        "loops", "horizontal", "paged", "clips", "opaque", "fades", "ground", "motion", "figure", "data",
    ];

    public string Name => "ui/" + package;

    public IReadOnlyList<string> Sources => ["ui", "art", "motion", "text/en.csv"];

    public void Run(PackContext context)
    {
        var names = new Names(context);
        var whole = new XElement("package");
        foreach (var path in Directory.EnumerateFiles(context.Source("ui/" + package), "*.xml").Order(StringComparer.Ordinal))
        {
            var file = Path.GetRelativePath(context.Content, path);
            try
            {
                var layout = XDocument.Load(path, LoadOptions.SetLineInfo).Root!;
                Check(layout, file);
                if (layout.Name != "styles" && (string?)layout.Attribute("name") != Path.GetFileNameWithoutExtension(path))
                    context.Error(file, 1, "The component must be named like its file.");
                whole.Add(layout);
            }
            catch (XmlException e)
            {
                context.Error(file, e.LineNumber, e.Message);
            }
        }
        if (package == RoomLayouts.Package) AddMade(RoomLayouts.Source, RoomLayouts.Read);
        var table = $"ui/{package}/{ClassTable.FileName}";
        if (File.Exists(context.Source(table))) AddMade(table, ClassTable.Read);
        using var packed = new DeflateStream(File.Create(context.Target($"Vellum/{package}_vlm.bytes")), CompressionLevel.Optimal);
        whole.Save(packed, SaveOptions.DisableFormatting);

        void AddMade(string file, Func<string, IEnumerable<XElement>> read)
        {
            try
            {
                foreach (var layout in read(File.ReadAllText(context.Source(file))))
                {
                    Check(layout, file);
                    if (whole.Elements().FirstOrDefault(other => (string?)other.Attribute("name") == (string?)layout.Attribute("name")) is { } drawn) drawn.Add(layout.Elements());
                    else whole.Add(layout);
                }
            }
            catch (XmlException e)
            {
                context.Error(file, e.LineNumber, e.Message);
            }
        }

        void Check(XElement layout, string file)
        {
            foreach (var element in layout.DescendantsAndSelf())
                foreach (var attribute in element.Attributes())
                    if (names.Problem(layout, element, attribute) is { } problem)
                        context.Error(file, ((IXmlLineInfo)attribute).LineNumber, problem);
        }
    }

    /// <summary>All that a layout may name.</summary>
    private sealed class Names
    {
        private readonly PackContext context;
        private readonly HashSet<string> texts;
        private readonly HashSet<string> styles;
        private readonly HashSet<string> looks;

        public Names(PackContext context)
        {
            this.context = context;
            texts = [.. STextTable.Parse(File.ReadAllText(context.Source("text/en.csv"))).Keys];
            var named = XDocument.Load(context.Source("ui/Base/styles.xml")).Root!;
            (styles, looks) = (Of("text"), Of("button"));

            HashSet<string> Of(string kind) => [.. named.Elements(kind).Select(static style => (string)style.Attribute("name")!)];
        }

        public string? Problem(XElement layout, XElement element, XAttribute attribute)
        {
            var (name, value) = (attribute.Name.LocalName, attribute.Value);
            if (PictureNames.Contains(name)) return HasPicture(value) ? null : $"There is no picture \"{value}\".";
            return name switch
            {
                _ when !Attributes.Contains(name) => $"There is no attribute \"{name}\".",
                "style" or "like" when !styles.Contains(value) => $"There is no text style \"{value}\".",
                "look" when !HasPicture($"ui/btn_{value}_m") && !looks.Any(look => look.StartsWith(value, StringComparison.Ordinal)) => $"There is no look \"{value}\" of buttons.",
                "at" when !AreNumbers(value, 2) && !AreNumbers(value, 4) => $"\"{value}\" is no place: write x y, or x y width height.",
                "size" or "pivot" when layout.Name != "styles" && !AreNumbers(value, 2) => $"\"{value}\" is no {name}: write two numbers.",
                "text" or "prompt" when value.StartsWith('@') && !texts.Contains(value[1..]) => $"There is no text \"{value[1..]}\".",
                "motion" or "figure" when !File.Exists(context.Source($"motion/{value}.json")) => $"There is no clip file \"{value}\".",
                "sound" when value != "none" && !Enum.IsDefined(typeof(EEffSoundId), value) => $"There is no sound \"{value}\".",
                "item" when !File.Exists(context.Source($"ui/{value}.xml")) => $"There is no component \"{value}\".",
                "when" => value.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(condition => BadPage(layout, condition)).FirstOrDefault(static bad => bad != null),
                _ => null,
            };
        }

        private static string? BadPage(XElement layout, string condition)
        {
            if (condition.Split('=') is not [var controller, var pages]) return $"\"{condition}\" is no condition: write controller=page.";
            var known = layout.Descendants("controller").Where(element => (string?)element.Attribute("name") == controller)
                .SelectMany(static element => ((string?)element.Attribute("pages") ?? "").Split(' ')).ToHashSet();
            return pages.Split(',').FirstOrDefault(page => !known.Contains(page)) is { } missing
                ? $"There is no page \"{missing}\" of \"{controller}\"." : null;
        }

        private static bool AreNumbers(string value, int count)
        {
            var words = value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            return words.Length == count && words.All(static word => float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out _));
        }

        private bool HasPicture(string key) =>
            key.Length == 0 || File.Exists(context.Source("art/" + key.Replace("ui/images/", "icons/") + ".png"));
    }
}
