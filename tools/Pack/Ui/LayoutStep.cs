using System.IO.Compression;
using System.Xml;
using System.Xml.Linq;

namespace Tern.Pack.Ui;

/// <summary>Puts the layouts of one package into the file that the game loads, and checks the pictures they name.</summary>
public sealed class LayoutStep(string package) : IPackStep
{
    public string Name => "ui/" + package;

    public IReadOnlyList<string> Sources => ["ui/" + package, "art"];

    public void Run(PackContext context)
    {
        var whole = new XElement("package");
        foreach (var path in Directory.EnumerateFiles(context.Source("ui/" + package), "*.xml").Order(StringComparer.Ordinal))
        {
            var file = Path.GetRelativePath(context.Content, path);
            try
            {
                var layout = XDocument.Load(path, LoadOptions.SetLineInfo).Root!;
                Check(context, file, layout);
                whole.Add(layout);
            }
            catch (XmlException e)
            {
                context.Error(file, e.LineNumber, e.Message);
            }
        }
        using var packed = new DeflateStream(File.Create(context.Target($"Vellum/{package}_vlm.bytes")), CompressionLevel.Optimal);
        whole.Save(packed, SaveOptions.DisableFormatting);
    }

    private static void Check(PackContext context, string file, XElement layout)
    {
        foreach (var element in layout.DescendantsAndSelf())
        {
            foreach (var name in (string[])["picture", "icon", "down", "disabled"])
            {
                if ((string?)element.Attribute(name) is not { } key || HasPicture(context, key)) continue;
                context.Error(file, ((IXmlLineInfo)element).LineNumber, $"There is no picture \"{key}\".");
            }
        }
    }

    private static bool HasPicture(PackContext context, string key) =>
        File.Exists(context.Source("art/" + key.Replace("ui/images/", "icons/") + ".png"));
}
