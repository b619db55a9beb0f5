using System.Globalization;

namespace Tern.Playground;

/// <summary>The host's own log, for lines that belong to no class.</summary>
internal static class EngineLog
{
    public static void Write(string format, params object?[] values) =>
        SHost.Current.Log.Write(Level.INFO, string.Format(CultureInfo.InvariantCulture, format, values));
}
