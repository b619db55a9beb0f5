namespace Tern.Engine.Ui;

/// <summary>
/// What a part of the interface must have before it comes up, found by looking at it. So no screen needs a list of its
/// pictures, and none can forget one.
/// </summary>
public static class UiPictures
{
    /// <summary>
    /// Ends when everything can be drawn that the part shows now or will show in another of its pages; at once where that is
    /// so already, or where nothing is drawn. Pictures that come alone are large, and only fetched where they show now.
    /// </summary>
    public static Task Load(UiComponent part)
    {
        if (!Display.Exists) return Task.CompletedTask;
        var (shown, hidden) = (new HashSet<string>(), new HashSet<string>());
        // Lists make their rows when they are laid out.
        part.Layout();
        Collect(part, true, shown, hidden);
        return Assets.Current.Load(shown.Concat(hidden.Where(Assets.Current.HasFamily)));
    }

    /// <summary>Gives the memory of the large ones back.</summary>
    public static void Release(UiComponent part)
    {
        if (!Display.Exists) return;
        var keys = new HashSet<string>();
        Collect(part, true, keys, keys);
        foreach (var key in keys)
            if (!Assets.Current.HasFamily(key)) Assets.Current.Release(key);
    }

    private static void Collect(UiNode node, bool isShown, HashSet<string> shown, HashSet<string> hidden)
    {
        node.AddPictures(isShown ? shown : hidden);
        if (node is not UiComponent component) return;
        // What a clip hides will be shown by one.
        foreach (var child in component.Children) Collect(child, isShown && child.TakesRoom, shown, hidden);
    }
}
