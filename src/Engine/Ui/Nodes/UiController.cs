namespace Tern.Engine.Ui;

/// <summary>Switches a component between pages: "locked" or "open", for example. Parts follow with their <see cref="UiPages"/>.</summary>
public sealed class UiController
{
    private readonly List<UiPages> followers = [];
    private readonly string owner;
    private readonly string[] pages;
    private int selected;

    internal UiController(string owner, string name, string[] pages)
    {
        this.owner = owner;
        this.pages = pages;
        Name = name;
    }

    public event Action? Changed;

    public string Name { get; }

    public int PageCount => pages.Length;

    /// <summary>The page by its number from 0. A number without a page is ignored.</summary>
    public int SelectedIndex
    {
        get => selected;
        set
        {
            if (selected == value || value < 0 || value >= pages.Length) return;
            selected = value;
            Apply();
            Changed?.Invoke();
        }
    }

    public string SelectedPage
    {
        get => pages[selected];
        set => SelectedIndex = IndexOf(value);
    }

    public string PageName(int index) => pages[index];

    public int IndexOf(string page)
    {
        var index = Array.IndexOf(pages, page);
        if (index < 0) throw new ArgumentException($"\"{owner}\" has no page \"{page}\" of \"{Name}\".");
        return index;
    }

    /// <summary>Sets a page of two by a condition: the second when it holds.</summary>
    public void Set(bool second) => SelectedIndex = second ? 1 : 0;

    internal void Follow(UiPages pages)
    {
        if (!followers.Contains(pages)) followers.Add(pages);
    }

    internal void Apply()
    {
        foreach (var follower in followers) follower.Apply(this);
    }
}
