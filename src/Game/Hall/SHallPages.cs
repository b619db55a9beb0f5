namespace tern.Game;

/// <summary>
/// The pages of the hall and their tabs. Only the page in view is shown; another one comes in from the side on which its tab
/// stands, and the one before it goes when it is out of sight.
/// </summary>
internal sealed class SHallPages
{
    public const int Shop = 0;
    public const int Lives = 1;
    public const int Main = 2;
    public const int Union = 3;
    private const float Seconds = 0.3f;

    private readonly SUIHall ui;
    private readonly Page[] pages;
    private readonly SHallFeature? album = SHallFeatures.Find(EGuideType.ThemeShow);
    private int wanted = Main;

    public SHallPages(SUIHall aUi)
    {
        ui = aUi;
        var tabs = ui.m_tabs;
        pages =
        [
            new(tabs.m_toggleShop), new(tabs.m_toggleTask), new(tabs.m_toggleMain) { Node = ui.m_goMainInfo }, new(tabs.m_toggleGuild), new(tabs.m_toggleRanking),
        ];
        foreach (var page in pages)
        {
            if (SHallFeatures.FindButton(page.Tab.Name) is { Page: { } root } row)
            {
                (page.Row, page.Root) = (row, root(SViewCtl.Inst));
                page.Node = page.Root.Place;
                ui.m_pages.Add(page.Node);
                page.Node.Fill();
            }
            page.Tab.Click += () => Scroll(Array.IndexOf(pages, page), true);
        }
        if (album != null) tabs.m_buttonThemeCollect.Click += album.Press;
    }

    /// <summary>The page in view, or on its way in; 0 to 4 as their tabs stand.</summary>
    public int Index { get; private set; } = Main;

    /// <summary>Shows the tabs of what is there, with what waits behind them.</summary>
    public void Refresh()
    {
        foreach (var page in pages)
            if (page.Row is { } row) Show(page.Tab, row, row.IsOpen());
        // The album has a tab, but opens as a window.
        if (album != null) Show(ui.m_tabs.m_buttonThemeCollect, album, album.IsActive);
    }

    public void Scroll(int aIndex, bool aMoves)
    {
        // The album has taken the place of that page, but opens as a window.
        if (aIndex == Lives && album is { IsActive: true })
        {
            album.Press();
            return;
        }
        if (pages[aIndex].Node == null) return;
        wanted = aIndex;
        for (var i = 0; i < pages.Length; i++) pages[i].Tab.Select(i == aIndex);
        pages[Main].Tab.HearsEscape = aIndex != Main;
        if (Load(pages[aIndex]) is { IsCompleted: false } coming) MoveTo(aIndex, aMoves, coming).Forget();
        else MoveTo(aIndex, aMoves);
    }

    /// <summary>Until the page has its pictures, the player stays where they are, and may still choose another one.</summary>
    private async Task MoveTo(int aIndex, bool aMoves, Task aComing)
    {
        await aComing;
        if (wanted == aIndex && !ui.IsDestroyed) MoveTo(aIndex, aMoves);
    }

    private void MoveTo(int aIndex, bool aMoves)
    {
        var (from, to) = (pages[Index], pages[aIndex]);
        Tweens.Kill(ui.m_pages);
        if (from != to)
        {
            to.Node!.X = from.Node!.X + (aIndex > Index ? ui.Width : -ui.Width);
            Index = aIndex;
            Show(to);
        }
        if (aMoves) Tweens.Move(ui.m_pages, new(-to.Node!.X, 0), Seconds, Ease.OutCubic).OnComplete(Settle);
        else Settle();
    }

    /// <summary>The page in view stands at the beginning, and no other is there.</summary>
    private void Settle()
    {
        ui.m_pages.X = 0;
        for (var i = 0; i < pages.Length; i++)
        {
            if (pages[i].Node is not { } node) continue;
            node.X = 0;
            if (i != Index) Hide(pages[i]);
        }
    }

    private static void Show(SUIHallTab tab, SHallFeature row, bool isThere)
    {
        tab.Visible = isThere;
        if (isThere) tab.ShowBadge(row.BadgeText);
    }

    private static Task Load(Page page) => page.Root?.Load() ?? UiPictures.Load((UiComponent)page.Node!);

    private static void Show(Page page)
    {
        if (page.Root == null) page.Node!.Visible = true;
        else page.Root.Show();
        page.Row?.Open?.Invoke();
    }

    private static void Hide(Page page)
    {
        if (page.Root == null) page.Node!.Visible = false;
        else page.Root.SetActive(false);
    }

    private sealed class Page(SUIHallTab tab)
    {
        public SUIHallTab Tab { get; } = tab;
        public SHallFeature? Row { get; set; }
        public SScreenRoot? Root { get; set; }
        public UiNode? Node { get; set; }
    }
}
