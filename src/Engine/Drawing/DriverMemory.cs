using System.Runtime.InteropServices;

namespace Tern.Engine;

/// <summary>
/// Where no graphics card draws, the driver takes some megabytes for each picture and lets go of them after it. The C library
/// would hand them back to the system every time, and every change of texture would wait for new ones.
/// </summary>
internal static partial class DriverMemory
{
    private const int TrimThreshold = -1;
    private const int Kept = 16 << 20;

    public static void Keep()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = mallopt(TrimThreshold, Kept);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries have habits of their own.
        }
    }

    [LibraryImport("libc")]
    private static partial int mallopt(int option, int value);
}
