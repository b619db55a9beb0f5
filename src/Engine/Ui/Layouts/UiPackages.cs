using System.IO.Compression;
using System.Xml.Linq;

namespace Tern.Engine.Ui;

/// <summary>
/// The loaded packages of layouts. Each component is built from its layout as the class registered for it, wherever it
/// is used.
/// </summary>
public sealed class UiPackages
{
    private const string Scheme = "ui://";
    private static readonly SPerHost<UiPackages> Hosts = new(static _ => new UiPackages());
    private readonly Dictionary<string, Dictionary<string, UiTemplate>> packages = [];
    private readonly Dictionary<string, Func<UiComponent>> classes = [];
    private readonly List<Prepared> ready = [];

    public static UiPackages Current => Hosts.Current;

    public UiStyles Styles { get; } = new();

    public IEnumerable<string> Names => packages.SelectMany(static package => package.Value.Keys.Select(name => $"{package.Key}/{name}"));

    /// <summary>Makes components of this address, "Package/Name" or "ui://Package/Name", instances of a class.</summary>
    public void Register(string address, Func<UiComponent> create) => classes[Plain(address)] = create;

    public void Add(string name, byte[] description) => Add(name, Unpack(description));

    /// <summary>The layouts of a package's file. Nothing of the game is needed for it: any thread can do it.</summary>
    public static XElement Unpack(byte[] description)
    {
        using var packed = new MemoryStream(description);
        using var stream = new DeflateStream(packed, CompressionMode.Decompress);
        return XDocument.Load(stream).Root!;
    }

    public void Add(string name, XElement root)
    {
        if (root.Element("styles") is { } styles) Styles.Read(styles);
        packages.Add(name, root.Elements().Where(static element => element.Name != "styles")
            .ToDictionary(static element => (string)element.Attribute("name")!, element => new UiTemplate(name, element)));
    }

    public bool Remove(string name) => packages.Remove(name);

    /// <summary>A new component; fails when there is none of the address.</summary>
    public UiComponent Create(string address) => TryCreate(address)
        ?? throw new InvalidOperationException($"There is no component \"{address}\".");

    public UiComponent? TryCreate(string address)
    {
        address = Plain(address);
        return Take(address) ?? Make(address);
    }

    /// <summary>
    /// Makes a component before anybody waits for it, without a long frame: its motion is read beside the game, and what it
    /// uses is made in frames of its own.
    /// </summary>
    /// <param name="address">Of the component.</param>
    /// <param name="make">Makes it in the end, from the parts that are ready then.</param>
    public async Task Prepare(string address, Action make)
    {
        var (parts, motions, own) = (new List<string>(), new HashSet<string>(), new List<Prepared>());
        Collect(Plain(address), parts, motions);
        var assets = Assets.Current;
        try
        {
            await STask.While(Task.Run(() =>
            {
                foreach (var motion in motions) assets.Clips(motion);
            }));
            // The component itself stands behind all that it uses.
            for (var i = 0; i < parts.Count - 1; i++)
            {
                own.Add(new Prepared(parts[i], Make(parts[i])!));
                ready.Add(own[i]);
                await STask.DelayFrame(1);
            }
            make();
        }
        finally
        {
            // Somebody was faster.
            foreach (var part in own)
                if (ready.Remove(part)) part.Component.Destroy();
        }
    }

    private UiComponent? Make(string address)
    {
        var slash = address.IndexOf('/');
        if (slash < 0 || !packages.TryGetValue(address[..slash], out var package)
            || !package.TryGetValue(address[(slash + 1)..], out var template)) return null;
        var component = classes.TryGetValue(address, out var create) ? create() : template.NewNode();
        var parts = template.Build(component);
        (component as IUiBound)?.BindParts(parts);
        return component;
    }

    private void Collect(string address, List<string> parts, HashSet<string> motions)
    {
        var slash = address.IndexOf('/');
        var template = packages[address[..slash]][address[(slash + 1)..]];
        motions.UnionWith(template.Motions);
        foreach (var used in template.Uses) Collect(used, parts, motions);
        parts.Add(address);
    }

    private UiComponent? Take(string address)
    {
        for (var i = 0; i < ready.Count; i++)
        {
            if (ready[i].Address != address) continue;
            var component = ready[i].Component;
            ready.RemoveAt(i);
            return component;
        }
        return null;
    }

    private static string Plain(string address) => address.StartsWith(Scheme, StringComparison.Ordinal) ? address[Scheme.Length..] : address;

    /// <summary>A component that waits for the one that uses it.</summary>
    private sealed class Prepared(string address, UiComponent component)
    {
        public string Address { get; } = address;

        public UiComponent Component { get; } = component;
    }
}

/// <summary>A component whose class was made from its layout, and that knows where the layout is.</summary>
public interface IUiLayout
{
    static abstract string Address { get; }
}

/// <summary>A component with members for its named parts.</summary>
public interface IUiBound
{
    /// <summary>Fills the members, once, right after the parts have been built.</summary>
    /// <param name="parts">All parts with a name, in the order of the layout.</param>
    void BindParts(IReadOnlyList<UiNode> parts);
}
