using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;

namespace Tern.Engine;

/// <summary>A message of the operating system, for when the game has no window to say it in.</summary>
public static class MessageWindow
{
    private const uint Error = 0x10;

    private static readonly string[] libraries = ["SDL2", "libSDL2-2.0.so.0", "libSDL2-2.0.0"];

    private delegate int ShowSimpleMessageBox(uint flags, byte[] title, byte[] message, nint window);

    /// <summary>Returns when the player has read it; at once where no message can be shown.</summary>
    public static void Show(string title, string message)
    {
        foreach (var name in libraries)
        {
            if (!NativeLibrary.TryLoad(name, typeof(Game).Assembly, null, out var library)) continue;
            if (NativeLibrary.TryGetExport(library, "SDL_ShowSimpleMessageBox", out var entry))
                _ = Marshal.GetDelegateForFunctionPointer<ShowSimpleMessageBox>(entry)(Error, Text(title), Text(message), 0);
            return;
        }
    }

    private static byte[] Text(string text) => System.Text.Encoding.UTF8.GetBytes(text + '\0');
}
