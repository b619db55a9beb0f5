using Tern.Engine.Ui;

namespace Quill.UI;

/// <summary>Lets a window look for news each time that the player lets go of its list.</summary>
public class SFeedBackScrollView
{
    public SFeedBackScrollView(UiScroll scroll, Func<Task> onScrollViewEnd) =>
        scroll.DragEnded += () => onScrollViewEnd().Forget();
}
