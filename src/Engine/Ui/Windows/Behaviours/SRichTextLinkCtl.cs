using System.Numerics;
using Tern.Engine.Ui;

namespace Quill.UI;

/// <summary>Opens the page behind a link that was pressed in a text.</summary>
public static class SRichTextLinkCtl
{
    private static readonly ILog logger = LogManager.GetLogger("SRichTextLink");

    /// <param name="text">The text that was pressed.</param>
    /// <param name="point">Where, on the screen.</param>
    public static void OnPointerClick(UiText text, Vector2 point)
    {
        logger.Debug("OnPointerClick");
        if (text.LinkAt(text.FromScreen(point)) is { } link) SBrowser.Current.Open(link).Forget();
    }
}
