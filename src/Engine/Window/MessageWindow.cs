using System.Globalization;
using System.Text;

namespace Tern.Engine;

/// <summary>A message of the operating system, for when the game has no window to say it in.</summary>
public static class MessageWindow
{
    private const uint Error = 0x10;

    private static readonly Dictionary<char, string> Others = new()
    {
        ['‘'] = "'",
        ['’'] = "'",
        ['“'] = "\"",
        ['”'] = "\"",
        ['„'] = "\"",
        ['«'] = "\"",
        ['»'] = "\"",
        ['–'] = "-",
        ['—'] = "-",
        ['ß'] = "ss",
        ['œ'] = "oe",
        ['Œ'] = "Oe",
        ['æ'] = "ae",
        ['¿'] = "",
        ['¡'] = "",
    };

    /// <summary>Returns when the player has read it; at once where no message can be shown.</summary>
    public static void Show(string title, string message)
    {
        try
        {
            _ = WindowLibrary.SDL_ShowSimpleMessageBox(Error, title, OperatingSystem.IsLinux() ? Plain(message) : message, 0);
        }
        catch (DllNotFoundException)
        {
            // The console has it.
        }
    }

    /// <summary>The plainest box knows few letters, and ends the text at the first that it doesn't.</summary>
    internal static string Plain(string text)
    {
        var plain = new StringBuilder();
        foreach (var letter in text.Normalize(NormalizationForm.FormKD))
            if (letter < 128) plain.Append(letter);
            else if (CharUnicodeInfo.GetUnicodeCategory(letter) != UnicodeCategory.NonSpacingMark) plain.Append(Others.GetValueOrDefault(letter, " "));
        return plain.ToString();
    }
}
