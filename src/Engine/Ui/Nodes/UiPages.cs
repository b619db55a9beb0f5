namespace Tern.Engine.Ui;

/// <summary>What a node shows in which pages of its component.</summary>
public sealed class UiPages(UiNode node)
{
    private readonly List<(UiController Controller, int[] Pages)> conditions = [];
    private readonly List<(UiController Controller, int[] Pages, Action Apply)> looks = [];

    /// <summary>Shows the node only in these pages; several conditions must all hold.</summary>
    public void ShowIn(UiController controller, params int[] pages)
    {
        conditions.Add((controller, pages));
        controller.Follow(this);
    }

    /// <summary>Does something whenever one of these pages comes; what is said first is done first.</summary>
    public void When(UiController controller, int[] pages, Action apply)
    {
        looks.Add((controller, pages, apply));
        controller.Follow(this);
    }

    internal void Apply(UiController changed)
    {
        var shown = true;
        foreach (var (controller, pages) in conditions) shown &= Array.IndexOf(pages, controller.SelectedIndex) >= 0;
        node.ShowInPages(shown);
        foreach (var (controller, pages, apply) in looks)
            if (controller == changed && Array.IndexOf(pages, controller.SelectedIndex) >= 0) apply();
    }
}
