namespace Tern.Engine.Ui;

/// <summary>Switches a component between pages: "locked" or "open", for example. Parts follow with their <see cref="UiPages"/>.</summary>
public sealed class UiController
{
    private readonly UiComponent owner;
    private readonly string[] pages;
    private int selected;

    internal UiController(UiComponent owner, string name, string[] pages)
    {
        this.owner = owner;
        this.pages = pages;
        Name = name;
    }

    public event Action? Changed;

    public string Name { get; }

    public int PageCount => pages.Length;

    public int SelectedIndex
    {
        get => selected;
        set
        {
            if (selected == value || value < 0 || value >= pages.Length) return;
            selected = value;
            owner.ApplyPages();
            Changed?.Invoke();
        }
    }

    public string SelectedPage
    {
        get => pages[selected];
        set => SelectedIndex = IndexOf(value);
    }

    public int IndexOf(string page)
    {
        var index = Array.IndexOf(pages, page);
        if (index < 0) throw new ArgumentException($"\"{owner.Name}\" has no page \"{page}\" of \"{Name}\".");
        return index;
    }

    /// <summary>Sets a page of two by a condition: the second when it holds.</summary>
    public void Set(bool second) => SelectedIndex = second ? 1 : 0;
}

/// <summary>What a node shows in which pages.</summary>
public sealed class UiPages(UiNode node)
{
    private readonly List<(UiController Controller, int[] Pages)> conditions = [];
    private readonly List<(UiController Controller, int[] Pages, Action Apply)> looks = [];

    /// <summary>Shows the node only in these pages; several conditions must all hold.</summary>
    public void ShowIn(UiController controller, params int[] pages) => conditions.Add((controller, pages));

    /// <summary>Sets a property whenever one of these pages comes.</summary>
    public void When(UiController controller, int[] pages, Action apply) => looks.Add((controller, pages, apply));

    internal void Apply()
    {
        var shown = true;
        foreach (var (controller, pages) in conditions) shown &= Array.IndexOf(pages, controller.SelectedIndex) >= 0;
        node.ShowInPages(shown);
        foreach (var (controller, pages, apply) in looks)
            if (Array.IndexOf(pages, controller.SelectedIndex) >= 0) apply();
    }
}
