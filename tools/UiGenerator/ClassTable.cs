using System.Xml;
using System.Xml.Linq;

namespace Tern.UiGenerator;

/// <summary>
/// Components that nobody has drawn yet, as rows of a table beside the layouts of their package: "class,kind,members", each
/// member written as "name:kind". The generator makes their classes, the packer puts them into their package. A row of a
/// component that has a drawing holds the members that this still lacks.
/// </summary>
public static class ClassTable
{
    public const string FileName = "classes.csv";

    /// <summary>Begins the kind of a member that is a component of the same package.</summary>
    private const string ClassPrefix = "SUI";

    public static IEnumerable<XElement> Read(string table)
    {
        var lines = table.Split('\n');
        for (var i = 1; i < lines.Length; i++)
        {
            var line = lines[i].Trim();
            if (line.Length > 0) yield return Component(line, i + 1);
        }
    }

    private static XElement Component(string line, int number)
    {
        var cells = line.Split(',');
        if (cells.Length != 3) throw new XmlException("A row is written as class,kind,members.", null, number, 1);
        var component = new XElement(cells[1], new XAttribute("name", cells[0]));
        foreach (var member in cells[2].Split([' '], StringSplitOptions.RemoveEmptyEntries))
        {
            var at = member.IndexOf(':');
            if (at < 1 || at == member.Length - 1) throw new XmlException($"\"{member}\" is no member: write name:kind.", null, number, 1);
            component.Add(Part(member.Substring(0, at), member.Substring(at + 1)));
        }
        return component;
    }

    private static XElement Part(string name, string kind)
    {
        var isComponent = kind.StartsWith(ClassPrefix, StringComparison.Ordinal);
        var part = new XElement(isComponent ? "use" : kind, new XAttribute("name", name));
        if (isComponent) part.Add(new XAttribute("of", kind.Substring(ClassPrefix.Length)));
        // What the pages show comes with the drawing.
        if (kind == "controller") part.Add(new XAttribute("pages", "0"));
        return part;
    }
}
