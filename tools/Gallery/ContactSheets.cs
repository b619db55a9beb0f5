using Tern.Driver;

namespace Tern.Gallery;

/// <summary>Shots of the whole screen side by side, a few on each picture. All are equally high.</summary>
internal sealed class ContactSheets(string folder)
{
    public const int High = 1080;
    private const int PerSheet = 4;
    private readonly SortedDictionary<string, List<byte[]>> groups = [];

    public void Add(string group, IEnumerable<byte[]> shots)
    {
        if (!groups.TryGetValue(group, out var known)) groups.Add(group, known = []);
        known.AddRange(shots);
    }

    public void Save()
    {
        foreach (var (group, shots) in groups)
        {
            var number = 0;
            foreach (var sheet in shots.Chunk(PerSheet))
            {
                var line = sheet.Sum(static shot => shot.Length) / High;
                var pixels = new byte[line * High];
                var left = 0;
                foreach (var shot in sheet)
                {
                    var wide = shot.Length / High;
                    for (var row = 0; row < High; row++) Buffer.BlockCopy(shot, row * wide, pixels, row * line + left, wide);
                    left += wide;
                }
                var path = Path.Combine(folder, $"{group}_{++number}.png");
                GameDriver.SavePng(path, pixels, line / 4, High);
                Console.WriteLine(path);
            }
        }
    }
}
