using System.Xml.Linq;

namespace Tern.Playground;

/// <summary>What the scenes need of the game, and the way between them and their list.</summary>
internal static class PlaygroundGame
{
    /// <summary>A game of its own in an empty folder: nothing that happens here touches a player.</summary>
    public static SHost NewHost(string data) => new(new SHostSettings
    {
        Folders = new SFolders(PackedContent.Folder, data),
        Log = new ScreenLog(),
        LogLevel = Level.ALL,
    });

    /// <summary>Shows the list, or at once the scene of that name.</summary>
    public static async Task Start(string? name)
    {
        await Prepare();
        if (name == null) ShowMenu();
        else await Open(Scenes.Find(name)!);
    }

    /// <summary>Starts interface, files, texts and board, without the screens that lead a player to them.</summary>
    public static async Task Prepare()
    {
        await SUICtl.Inst.Init();
        await SServer.Inst.Init();
        await SLocalization.Inst.Init();
        _ = SEffSound.Inst;
        SBoardView.Open();
        using var layouts = typeof(PlaygroundGame).Assembly.GetManifestResourceStream("Layouts.xml")!;
        UiPackages.Current.Add("Playground", XDocument.Load(layouts).Root!);
    }

    public static void ShowMenu()
    {
        var menu = UiPackages.Current.Create("Playground/Menu");
        var list = menu.Part<UiList>("scenes");
        list.ItemRenderer = static (index, row) =>
        {
            ((UiLabel)row).Text = Scenes.All[index].Name;
            ((UiLabel)row).Part<UiText>("about").Text = Scenes.All[index].About;
        };
        list.ItemCount = Scenes.All.Length;
        list.ItemClicked += (index, _) =>
        {
            menu.Destroy();
            Open(Scenes.All[index]).Forget();
        };
        UiRoot.Current.Add(menu);
    }

    public static async Task<Stage> Open(SceneRow row)
    {
        var stage = Stage.Open(row);
        stage.Closed += ShowMenu;
        await row.Open(stage);
        return stage;
    }
}
