using System.Numerics;
using System.Windows.Input;

namespace Tern.Playground;

/// <summary>
/// What stands around a scene: its name, the buttons of its scripts and what they log. All objects of the scene end with it.
/// </summary>
internal sealed class Stage : SceneComponent
{
    private readonly UiComponent parts;
    private readonly UiComponent logged;
    private readonly List<(UiButton Button, Func<string> Caption)> buttons = [];
    private readonly ScreenLog? log = SHost.Current.Log as ScreenLog;
    private int read = -1;

    public Stage() => (parts, logged) = (Frame.Part<UiComponent>("parts"), Frame.Part<UiComponent>("logged"));

    public event Action? Closed;

    /// <summary>All that the scene shows over its things; bindings that end with the scene belong to it.</summary>
    public UiComponent Frame { get; } = UiPackages.Current.Create("Playground/Stage");

    public IEnumerable<UiButton> Buttons => buttons.Select(static row => row.Button);

    /// <summary>For scenes that need the room.</summary>
    public bool ShowsLog
    {
        get => logged.Visible;
        set => logged.Visible = value;
    }

    public static Stage Open(SceneRow row)
    {
        SceneWorld.Current.ActiveScene = SceneWorld.Current.Open(row.Name);
        var stage = new SceneObject("stage").Add<Stage>();
        stage.Frame.Part<UiText>("title").Text = row.Name;
        stage.Frame.Part<UiText>("about").Text = row.About;
        return stage;
    }

    /// <summary>Puts a script into the scene, on an object of its own.</summary>
    public T Add<T>(T script) where T : SceneComponent
    {
        new SceneObject(typeof(T).Name).Add(script);
        return script;
    }

    /// <summary>Puts a picture into the scene.</summary>
    public SceneObject Add(string name, string picture, Vector3 place, float scale = 1)
    {
        var made = new SceneObject(name) { Position = place, Scale = new Vector2(scale) };
        made.Add(new SpriteRenderer { Picture = Assets.Current.Picture(picture), Role = BoardRole.Effect });
        return made;
    }

    /// <summary>The caption is asked for in every frame, so that it tells the present state.</summary>
    public UiButton AddButton(Func<string> caption, ICommand? command = null)
    {
        var button = (UiButton)UiPackages.Current.Create("Playground/StageButton");
        button.Command = command;
        buttons.Add((button, caption));
        parts.Add(button);
        return button;
    }

    public void AddButton(Func<string> caption, Action press) => AddButton(caption, new UiCommand(press));

    public UiText AddText()
    {
        var text = UiPackages.Current.Create("Playground/StageText");
        parts.Add(text);
        return text.Part<UiText>("title");
    }

    public void Close()
    {
        Object.Scene.Unload();
        Closed?.Invoke();
    }

    protected override void OnAwake()
    {
        log?.Clear();
        Frame.Part<UiButton>("close").Click += Close;
        Frame.Part<UiButton>("toggleLog").Click += () => ShowsLog = !ShowsLog;
        // Over the windows that a script opens, for the way back.
        UiRoot.Current.AddOnTop(Frame);
    }

    protected override void OnUpdate()
    {
        foreach (var (button, caption) in buttons) button.Text = caption();
        if (log == null || log.Count == read) return;
        read = log.Count;
        Frame.Part<UiText>("log").Text = log.Read();
    }

    protected override void OnDestroy() => Frame.Destroy();
}
