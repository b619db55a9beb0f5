namespace Tern.Playground;

/// <summary>Writes to the console and keeps the last lines for the screen.</summary>
internal sealed class ScreenLog : SHostLog
{
    private const int Most = 40;

    /// <summary>As long is the time that a logger writes before its lines.</summary>
    private const int Stamp = 24;

    private readonly Queue<string> lines = [];
    private string last = "";

    /// <summary>Counts all lines, so that a reader sees when there are new ones.</summary>
    public int Count { get; private set; }

    public override void Write(Level level, string line)
    {
        // Without the time in front: what is said in every frame shall not push everything else away.
        var said = line.Length > Stamp && char.IsAsciiDigit(line[0]) ? line[Stamp..] : line;
        lock (lines)
        {
            if (said == last) return;
            lines.Enqueue(last = said);
            if (lines.Count > Most) lines.Dequeue();
            Count++;
        }
        Console.Write(level, line);
    }

    public string Read()
    {
        lock (lines) return string.Join('\n', lines);
    }

    public void Clear()
    {
        lock (lines) lines.Clear();
    }
}
