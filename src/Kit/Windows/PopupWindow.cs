using Tern.Engine.Ui;

namespace Quill.UI;

/// <summary>A popup as wide as its items need.</summary>
/// <param name="popup">The popup.</param>
/// <param name="goItemInfo">Holds the items.</param>
/// <param name="layoutElement">Gets the width; without one the popup keeps its own.</param>
/// <param name="viewWidth">Width of a column of items; 0 for the usual one.</param>
/// <param name="viewSpace">Added once to columns of a given width.</param>
public class PopupWindow(UiComponent popup, UiComponent goItemInfo, UiNode? layoutElement = null, int viewWidth = 0,
    int viewSpace = 0) : PopupTip(popup)
{
    private const int UsualWidth = 108;
    private int itemCount;

    protected override void OnUpdate()
    {
        var count = goItemInfo.Children.Count;
        if (layoutElement == null || count == itemCount) return;
        itemCount = count;
        var columns = count switch
        {
            <= 4 => count,
            <= 6 => 3,
            _ => 4,
        };
        layoutElement.Width = viewWidth != 0 ? viewSpace + viewWidth * columns : columns * UsualWidth;
    }
}
