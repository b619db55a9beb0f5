namespace Tern.Engine;

/// <summary>A message of the operating system, for when the game has no window to say it in.</summary>
public static class MessageWindow
{
    private const uint Error = 0x10;

    /// <summary>Returns when the player has read it; at once where no message can be shown.</summary>
    public static void Show(string title, string message)
    {
        try
        {
            _ = WindowLibrary.SDL_ShowSimpleMessageBox(Error, title, message, 0);
        }
        catch (DllNotFoundException)
        {
            // The console has it.
        }
    }
}
