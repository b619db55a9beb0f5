using System.Globalization;
using System.Runtime.Serialization.Json;
using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace Tern.UiGenerator;

/// <summary>
/// The layouts of the rooms to furnish, made from the list of their pictures: a component for each room, and one for each
/// area of a room that can be pressed. The generator makes their classes, the packer puts them into their package.
/// </summary>
public static class RoomLayouts
{
    public const string Package = "HomeDecoration";

    /// <summary>Beside the pictures, seen from the folder of content.</summary>
    public const string Source = "art/home/manifest.json";

    private const int Places = 9;

    /// <summary>A room opens at 1.5 of its size and fills the screen then.</summary>
    private const double Shrink = 1 / 1.5;

    /// <summary>Of the buttons that lie on a room.</summary>
    private const double ButtonSize = 120;

    /// <summary>How far above the lower edge of a piece the dust of its landing rises.</summary>
    private const double DustHeight = 52;

    public static IEnumerable<XElement> Read(string manifest)
    {
        using var reader = JsonReaderWriterFactory.CreateJsonReader(Encoding.UTF8.GetBytes(manifest), XmlDictionaryReaderQuotas.Max);
        var rooms = XElement.Load(reader).Element("rooms")!.Elements().ToArray();
        var areas = new Dictionary<string, XElement>();
        foreach (var room in rooms) yield return Room(room, areas);
        foreach (var area in areas.Values) yield return area;
    }

    private static XElement Room(XElement room, Dictionary<string, XElement> areas)
    {
        var (uid, number) = (room.Name.LocalName, room.Name.LocalName.Substring(1));
        var places = room.Element("positions")!.Elements().OrderBy(static place => Number(place, "z")).ToArray();
        var pieces = places.SelectMany(static place => place.Element("pieces")!.Elements()).Select(static piece => (string)piece.Element("uid")!).ToArray();
        var layout = new XElement("component", Named(Text(room, "view")), new XAttribute("size", "720 1440"), new XAttribute("motion", "home"));
        layout.Add(Controller("state", "dirty clean"));
        for (var i = 1; i <= Places; i++)
        {
            var own = room.Element("positions")!.Element($"p{i}")?.Element("pieces")!.Elements().Select(static piece => (string)piece.Element("uid")!);
            layout.Add(Controller($"F{i}", string.Join(" ", new[] { "none" }.Concat(own ?? []))));
        }
        layout.Add(Controller("pos", string.Join(" ", new[] { "none" }.Concat(pieces))), Controller("playEffect", "0 1 2 3 4 5 6"));

        layout.Add(Full(Text(room, "clean"), "clean"));
        foreach (var place in places) layout.Add(Pieces(place));
        // Every room has as many places; those that it does not use stay empty.
        for (var i = 1; i <= Places; i++)
            if (room.Element("positions")!.Element($"p{i}") == null) layout.Add(Use($"GoF{i}", "GoHomeDecorationFurniture", "0 0"));
        layout.Add(Image(room.Element("pet")!, "clean"));
        // It lies over the clean room and fades from it under the broom.
        layout.Add(new XElement("group", Named("dust"), new XAttribute("at", "0 0 720 1440"), new XAttribute("fades", "whole"), new XAttribute("touch", "false"),
            Full(Text(room, "dusty"), null), room.Element("dirt")!.Elements().Select(static thing => Image(thing, null))));
        layout.Add(Full(Text(room, "light"), null));

        foreach (var place in places)
            foreach (var area in place.Element("areas")!.Elements()) layout.Add(Area(uid, place, area, areas));
        for (var i = 1; i <= Places; i++)
        {
            var centre = room.Element("positions")!.Element($"p{i}")?.Element("add")!.Element("centre")!;
            var button = Button($"btnF{i}", "ButtonHomeDecorationFurnitureItemOpen", centre);
            button.Add(new XAttribute("visible", "false"));
            layout.Add(button);
        }
        layout.Add(Effects(places));
        layout.Add(Marker("guideFirst", $"FirstR{number}"), Marker("guideClear", $"ClearR{number}"), Marker("guideFinish", $"FinishR{number}"));
        for (var i = 1; i <= Places; i++) layout.Add(Marker($"guideP{i}", $"FinishR{number}P{i}"));
        var open = Button("btnOpen", "ButtonHomeDecorationOpen", room.Element("cleanButton")!.Element("centre")!);
        open.Add(new XAttribute("when", "state=dirty"));
        layout.Add(open);
        return layout;
    }

    /// <summary>The pictures of a place, of which one shows: that of the piece that stands there.</summary>
    private static XElement Pieces(XElement place)
    {
        var number = place.Name.LocalName.Substring(1);
        var pictures = Use($"GoF{number}", "GoHomeDecorationFurniture", "0 0");
        pictures.Add(new XAttribute("data", Text(place, "effect")));
        foreach (var piece in place.Element("pieces")!.Elements())
        {
            var picture = Image(piece, null);
            picture.Add(Named(piece.Name.LocalName), new XAttribute("pivot", "0.5 1"), new XAttribute("when", $"F{number}={Text(piece, "uid")}"));
            pictures.Add(picture);
        }
        return pictures;
    }

    private static XElement Area(string room, XElement place, XElement area, Dictionary<string, XElement> areas)
    {
        var member = area.Name.LocalName.Substring("m_btn".Length);
        var count = place.Element("areas")!.Elements().Count();
        // Wall and floor are alike in all rooms, but for a floor that is made of several parts.
        var isShared = Text(place, "effect") == "big" && member.IndexOf('F') < 0;
        var kind = isShared ? member == "P1" ? "R1P1" : "R1P3" : room.ToUpperInvariant() + member;
        // The kitchen counts its areas from the other side.
        if (room == "r2" && count == 3) kind = kind.Substring(0, kind.Length - 1) + (char)('1' + '3' - kind[kind.Length - 1]);
        var at = Box(area);
        if (!areas.ContainsKey(kind))
        {
            var size = at.Split(' ');
            areas.Add(kind, new XElement("button", Named("Button" + kind), new XAttribute("size", $"{size[2]} {size[3]}"), new XAttribute("sound", "none"),
                Controller("state", "free taken")));
        }
        return new XElement("use", Named("btn" + member), new XAttribute("of", $"{Package}/Button{kind}"), new XAttribute("at", at), new XAttribute("when", "state=clean"));
    }

    /// <summary>Dust and light. What a small piece stirs up rises where it lands.</summary>
    private static IEnumerable<XElement> Effects(XElement[] places)
    {
        yield return Holder("home_dashao", 540, 1400, "4");
        var small = Holder("home_anfangxiao", 540, 1500, "2,5");
        foreach (var piece in places.SelectMany(static place => place.Element("pieces")!.Elements()))
        {
            var at = piece.Element("at")!;
            small.Add(new XElement("page", new XAttribute("when", $"pos={Text(piece, "uid")}"),
                new XAttribute("x", Units(Part(at, 0) + Part(at, 2) / 2)), new XAttribute("y", Units(Part(at, 1) + Part(at, 3) - DustHeight))));
        }
        yield return small;
        yield return Holder("home_anfangbig", 540, 1080, "3,6");
        yield return Holder("party", 540, 900, "5,6");
    }

    private static XElement Holder(string name, double x, double y, string pages) => new("group", Named(name), new XAttribute("at", $"{Units(x)} {Units(y)} 0 0"),
        Scale, new XAttribute("touch", "false"), new XAttribute("when", $"playEffect={pages}"));

    /// <summary>Names the story that is told at a moment of the room.</summary>
    private static XElement Marker(string name, string story) => new("graph", Named(name), new XAttribute("at", "0 0 0 0"), new XAttribute("visible", "false"), new XAttribute("data", story));

    private static XAttribute Scale => new("scale", Shrink.ToString("0.####", CultureInfo.InvariantCulture));

    private static XElement Controller(string name, string pages) => new("controller", Named(name), new XAttribute("pages", pages));

    private static XElement Full(string file, string? page) => With(page, new XElement("image", new XAttribute("at", "0 0 720 1440"), new XAttribute("picture", Picture(file))));

    private static XElement Image(XElement thing, string? page)
    {
        var image = new XElement("image", new XAttribute("at", Box(thing.Element("at")!)), new XAttribute("picture", Picture(Text(thing, "file"))));
        if ((string?)thing.Element("flip") == "true") image.Add(new XAttribute("flip", "true"));
        return With(page, image);
    }

    private static XElement With(string? page, XElement part)
    {
        if (page != null) part.Add(new XAttribute("when", $"state={page}"));
        return part;
    }

    /// <summary>A button with its middle at that point. On the screen it is as large as it was drawn.</summary>
    private static XElement Button(string name, string of, XElement? centre)
    {
        var button = Use(name, of, $"{At(0)} {At(1)}");
        button.Add(Scale);
        return button;

        string At(int axis) => (Part(centre, axis) * Shrink - ButtonSize / 2).ToString("0.#", CultureInfo.InvariantCulture);
    }

    private static XElement Use(string name, string of, string at) => new("use", Named(name), new XAttribute("of", $"{Package}/{of}"), new XAttribute("at", at));

    private static XAttribute Named(string name) => new("name", name);

    private static string Picture(string file) => "home/" + file.Substring(0, file.LastIndexOf('.'));

    private static string Box(XElement numbers) => string.Join(" ", numbers.Elements().Select(static number => Units((double)number)));

    private static string Units(double value) => (value * Shrink).ToString("0.#", CultureInfo.InvariantCulture);

    private static string Text(XElement element, string name) => (string)element.Element(name)!;

    private static double Number(XElement element, string name) => (double)element.Element(name)!;

    private static double Part(XElement? numbers, int index) => numbers == null ? 0 : (double)numbers.Elements().ElementAt(index);
}
