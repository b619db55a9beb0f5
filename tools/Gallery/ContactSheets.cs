using Tern.Driver;

namespace Tern.Gallery;

/// <summary>Shots of the whole screen side by side, a few on each picture.</summary>
internal sealed class ContactSheets(string folder)
{
    public const int High = 1080;
    private const int Wide = High / 2;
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
                var pixels = new byte[sheet.Length * Wide * High * 4];
                for (var i = 0; i < sheet.Length; i++)
                    for (var row = 0; row < High; row++)
                        Buffer.BlockCopy(sheet[i], row * Wide * 4, pixels, (row * sheet.Length + i) * Wide * 4, Wide * 4);
                var path = Path.Combine(folder, $"{group}_{++number}.png");
                GameDriver.SavePng(path, pixels, sheet.Length * Wide, High);
                Console.WriteLine(path);
            }
        }
    }
}
