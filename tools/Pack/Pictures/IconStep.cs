using System.Buffers.Binary;

namespace Tern.Pack.Pictures;

/// <summary>The game's icon as Windows and macOS want it beside their programs: a list of PNG pictures of several sizes.</summary>
public sealed class IconStep : IPackStep
{
    // macOS names a picture by its size.
    private static readonly (int Size, string Kind)[] sizes = [(64, "icp6"), (256, "ic08"), (1024, "ic10")];

    public string Name => "icons";

    public IReadOnlyList<string> Sources { get; } = [.. sizes.Select(static size => SourceOf(size.Size))];

    public void Run(PackContext context)
    {
        var pictures = sizes.Select(size => (size.Size, size.Kind, Data: File.ReadAllBytes(context.Source(SourceOf(size.Size))))).ToArray();
        File.WriteAllBytes(context.Target("icons/tern.icns"), Record("icns", [.. pictures.SelectMany(static picture => Record(picture.Kind, picture.Data))]));
        // Windows knows none above 256.
        File.WriteAllBytes(context.Target("icons/tern.ico"), Windows([.. pictures.Where(static picture => picture.Size <= 256).Select(static picture => (picture.Size, picture.Data))]));
    }

    private static string SourceOf(int size) => $"art/places/icon_{size}.png";

    private static byte[] Record(string kind, byte[] data)
    {
        var record = new byte[8 + data.Length];
        System.Text.Encoding.ASCII.GetBytes(kind, record);
        BinaryPrimitives.WriteInt32BigEndian(record.AsSpan(4), record.Length);
        data.CopyTo(record, 8);
        return record;
    }

    private static byte[] Windows((int Size, byte[] Data)[] pictures)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write([0, 0, 1, 0]);
        writer.Write((short)pictures.Length);
        var at = 6 + (16 * pictures.Length);
        foreach (var (size, data) in pictures)
        {
            // 0 stands for 256; then no palette, one plane, 32 bits.
            writer.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            writer.Write(data.Length);
            writer.Write(at);
            at += data.Length;
        }
        foreach (var (_, data) in pictures) writer.Write(data);
        return stream.ToArray();
    }
}
