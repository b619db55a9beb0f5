using Quill.UI.Binding;

namespace tern.Game;

/// <summary>
/// Starts the interface once and keeps the view models that several screens share. Each feature adds its own as a
/// property of this class.
/// </summary>
public sealed partial class SUICtl : SBaseSceneSingleton<SUICtl>
{
    public static readonly int DESIGN_WIDTH = 1080;
    public static readonly int DESIGN_HEIGHT = 2160;

    private const string Address = "Vellum";

    private static readonly (string Name, Action BindAll)[] packages =
    [
        ("Base", BaseBinder.BindAll),
        ("Components", ComponentsBinder.BindAll),
        ("HomeDecoration", HomeDecorationBinder.BindAll),
        ("Screens", ScreensBinder.BindAll),
    ];

    private readonly Dictionary<Type, object> viewModels = [];
    private Task? start;

    public bool Initialized { get; private set; }

    public BindingServiceBundle? BindingService { get; private set; }

    public UIToolkitBindingServiceBundle? UIToolkitBindingServiceBundle { get; private set; }

    /// <summary>The packages that were not found; the launcher can tell the player.</summary>
    public IReadOnlyList<string> MissingPackages { get; private set; } = [];

    /// <summary>Coins and lives as the hall's top bar shows them.</summary>
    public SHallTopViewModel HallTopViewModel => Shared<SHallTopViewModel>();

    /// <summary>Reads layouts and letters ahead, beside the rest of the start.</summary>
    public static void Prepare()
    {
        Task.Run(static () => Fonts.Current.Prepare()).Forget();
        SUIPackages.Inst.SetAddress(Address);
        foreach (var (name, _) in packages) SUIPackages.Inst.Prepare(name);
    }

    /// <summary>Once; a restart in the middle of it waits for the same. Only after a failure it begins anew.</summary>
    public Task Init() => start is null or { IsFaulted: true } ? start = InitOnce() : start;

    private async Task InitOnce()
    {
        InitFramework();
        InitDefault();
        await InitPreload();
        Initialized = true;
    }

    /// <summary>The one view model of its kind, made on first use.</summary>
    private T Shared<T>() where T : class, new()
    {
        if (viewModels.TryGetValue(typeof(T), out var known)) return (T)known;
        var made = new T();
        viewModels.Add(typeof(T), made);
        return made;
    }

    private void InitFramework()
    {
        BindingService = new BindingServiceBundle(ServiceContainer.Current);
        BindingService.Start();
        UIToolkitBindingServiceBundle = new UIToolkitBindingServiceBundle(ServiceContainer.Current);
        UIToolkitBindingServiceBundle.Start();
    }

    private static void InitDefault()
    {
        var root = UiRoot.Current;
        root.SetSize(DESIGN_WIDTH, DESIGN_HEIGHT);
        root.Translate = static key => SLocalization.Inst.GetText(key);
        root.TellFailure = static e =>
        {
            SViewCtl.Inst.addTip(e is InvalidDataException or IOException ? SSystemMessage.Broken : SLocalization.Inst.GetText("tip.failed"));
            SLogService.CatchError(e);
        };
        root.PlaySound = static name => SEffSound.Inst.Play(Enum.Parse<EEffSoundId>(name));
    }

    private async Task InitPreload()
    {
        SUIPackages.Inst.SetAddress(Address);
        var missing = new List<string>();
        foreach (var (name, bindAll) in packages)
        {
            if (!await SUIPackages.Inst.LoadPackage(name))
            {
                missing.Add(name);
                logger.ErrorFormat("The package {0} is missing.", name);
            }
            bindAll();
        }
        MissingPackages = missing;
    }
}
