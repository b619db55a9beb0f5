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
            Save(Path.Combine(options.Folder, $"{name}_{++number}.png"), sheet, columns, options.Width, options.Height);
    }

    /// <param name="path">Of the sheet.</param>
    /// <param name="shots">Pixels of each shot, four bytes each.</param>
    /// <param name="columns">Shots side by side.</param>
    /// <param name="width">Of a shot.</param>
    /// <param name="height">Of a shot.</param>
    public static void Save(string path, IReadOnlyList<byte[]> shots, int columns, int width, int height)
    {
        var (wide, rows) = (Math.Min(columns, shots.Count) * width, (shots.Count + columns - 1) / columns);
        var pixels = new byte[4 * wide * rows * height];
        for (var i = 0; i < shots.Count; i++)
            for (var line = 0; line < height; line++)
            {
                var at = (i / columns * height + line) * wide + i % columns * width;
                Buffer.BlockCopy(shots[i], 4 * line * width, pixels, 4 * at, 4 * width);
            }
        GameDriver.SavePng(path, pixels, wide, rows * height);
        Console.WriteLine(path);
    }
}
