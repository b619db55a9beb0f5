using System.Diagnostics;

namespace Quill.Common;

/// <summary>Opens web pages outside the game.</summary>
public sealed class SBrowser
{
    private const int PatienceMs = 2000;

    private static readonly ILog logger = LogManager.GetLogger(typeof(SBrowser));
    private static readonly SPerHost<SBrowser> Hosts = new(static _ => new SBrowser());

    public static SBrowser Current => Hosts.Current;

    /// <summary>Hands a page to the device, on a thread that may wait; fails when the device has nothing to show it with.</summary>
    public Action<Uri> Opener { get; set; } = Launch;

    /// <summary>
    /// The page of an absolute http or https address. Anything else is none: it could start a program on the device.
    /// </summary>
    public static Uri? Find(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var page) && page.Scheme is "http" or "https" ? page : null;

    /// <summary>True when the page has opened, as far as the device tells.</summary>
    public async Task<bool> Open(string address)
    {
        if (Find(address) is not { } page)
        {
            logger.WarnFormat("No web page: {0}", address);
            return false;
        }
        try
        {
            await Task.Run(() => Opener(page));
            return true;
        }
        catch (Exception e)
        {
            logger.Error("The device could not open a web page.", e);
            return false;
        }
    }

    private static void Launch(Uri page)
    {
        using var opener = Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true });
        // Elsewhere than on Windows a program looks for the browser, and says at its end that there is none. It may also become
        // the browser, and stay.
        if (!OperatingSystem.IsWindows() && opener?.WaitForExit(PatienceMs) == true && opener.ExitCode != 0)
            throw new InvalidOperationException($"No browser was found ({opener.ExitCode}).");
    }
}
