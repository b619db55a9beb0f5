namespace Quill.Common;

/// <summary>Where a host's lines go: ordinary messages, warnings and errors by their level.</summary>
public abstract class SHostLog
{
    public static readonly SHostLog Console = new ConsoleLog();

    /// <summary>Drops every line, for simulated plays that run by the thousand.</summary>
    public static readonly SHostLog None = new NoLog();

    public abstract void Write(Level level, string line);

    private sealed class ConsoleLog : SHostLog
    {
        public override void Write(Level level, string line) =>
            (level >= Level.ERROR ? System.Console.Error : System.Console.Out).WriteLine(line);
    }

    private sealed class NoLog : SHostLog
    {
        public override void Write(Level level, string line)
        {
        }
    }
}
