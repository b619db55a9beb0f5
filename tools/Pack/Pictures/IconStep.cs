using System.Buffers.Binary;
using StbImageSharp;

namespace Tern.Pack.Pictures;

/// <summary>
/// The game's icon as Windows and macOS want it beside their programs: a list of PNG pictures of several sizes. And as its
/// window wants it on every system.
/// </summary>
public sealed class IconStep : IPackStep
{
    // macOS names a picture by its size.
    private static readonly (int Size, string Kind)[] sizes = [(64, "icp6"), (256, "ic08"), (1024, "ic10")];

    public string Name => "icons";

    public IReadOnlyList<string> Sources { get; } = [.. sizes.Select(static size => SourceOf(size.Size))];

    public void Run(PackContext context)
    {
        var pictures = sizes.Select(size => (size.Size, size.Kind, Data: File.ReadAllBytes(context.Source(SourceOf(size.Size))))).ToArray();
        File.WriteAllBytes(context.Target("icons/tern.bmp"), Window(ImageResult.FromMemory(pictures[0].Data, ColorComponents.RedGreenBlueAlpha)));
        File.WriteAllBytes(context.Target("icons/tern.icns"), Record("icns", [.. pictures.SelectMany(static picture => Record(picture.Kind, picture.Data))]));
        // Windows knows none above 256.
        File.WriteAllBytes(context.Target("icons/tern.ico"), Windows([.. pictures.Where(static picture => picture.Size <= 256).Select(static picture => (picture.Size, picture.Data))]));
    }

    /// <summary>A plain bitmap with transparency, from the bottom up.</summary>
    private static byte[] Window(ImageResult picture)
    {
        const int head = 54;
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write("BM"u8);
        writer.Write(head + picture.Data.Length);
        writer.Write(0);
        writer.Write(head);
        writer.Write(40);
        writer.Write(picture.Width);
        writer.Write(picture.Height);
        // One plane of 32 bits; what follows may stay empty.
        writer.Write((short)1);
        writer.Write((short)32);
        writer.Write(new byte[24]);
        for (var y = picture.Height - 1; y >= 0; y--)
            for (var x = 0; x < picture.Width; x++)
            {
                var at = 4 * (y * picture.Width + x);
                writer.Write([picture.Data[at + 2], picture.Data[at + 1], picture.Data[at], picture.Data[at + 3]]);
            }
        return stream.ToArray();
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
