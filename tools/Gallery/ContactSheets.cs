using Tern.Driver;

namespace Tern.Gallery;

/// <summary>Shots of the whole window side by side, a few on each picture.</summary>
internal static class ContactSheets
{
    private const int PerSheet = 4;

    public static void Save(Options options, string name, IEnumerable<byte[]> shots)
    {
        // Wide windows stand in two rows.
        var columns = options.Width > options.Height ? 2 : PerSheet;
        var number = 0;
        foreach (var sheet in shots.Chunk(PerSheet))
        {
            var (wide, rows) = (Math.Min(columns, sheet.Length) * options.Width, (sheet.Length + columns - 1) / columns);
            var pixels = new byte[4 * wide * rows * options.Height];
            for (var i = 0; i < sheet.Length; i++)
                for (var line = 0; line < options.Height; line++)
                {
                    var at = (i / columns * options.Height + line) * wide + i % columns * options.Width;
                    Buffer.BlockCopy(sheet[i], 4 * line * options.Width, pixels, 4 * at, 4 * options.Width);
                }
            var path = Path.Combine(options.Folder, $"{name}_{++number}.png");
            GameDriver.SavePng(path, pixels, wide, rows * options.Height);
            Console.WriteLine(path);
        }
    }
}
