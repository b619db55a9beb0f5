using System.Diagnostics;
using tern.Log;

namespace Quill.Common;

/// <summary>Opens web pages outside the game.</summary>
public sealed class SBrowser
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SBrowser));
    private static readonly SPerHost<SBrowser> Hosts = new(static _ => new SBrowser());

    public static SBrowser Current => Hosts.Current;

    /// <summary>Hands a page to the device.</summary>
    public Action<Uri> Opener { get; set; } = static page =>
        Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();

    /// <summary>
    /// Opens an absolute http or https address. Anything else is refused: it could start a program on the device.
    /// </summary>
    public bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            logger.WarnFormat("No web page: {0}", address);
            return false;
        }
        try
        {
            Opener(page);
            return true;
        }
        catch (Exception e)
        {
            logger.Error("The device could not open a web page.", e);
            return false;
        }
    }
}
