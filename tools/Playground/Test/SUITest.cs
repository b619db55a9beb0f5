using CommunityToolkit.Mvvm.Messaging;
using Quill.UI;
using Tern.Playground;

namespace tern.Game.Test;

/// <summary>Opens the graphics settings in a container of windows and tells what each window goes through.</summary>
public sealed class SUITest : SceneComponent
{
    private SWindowContainer hall = null!;

    public SGraphicsSettingWindow? GraphicsSettingWindow { get; private set; }

    protected override void OnAwake()
    {
        SWindow.Messenger.Register<SUITest, SWindowStateEventArgs>(this, static (_, change) =>
            EngineLog.Write("The window[{0}] state changed: {1} -> {2}", (change.Window as SWindow)?.ObjectName, change.OldState, change.State));
        hall = SWindowContainer.Create("Hall");
    }

    protected override void OnStart() => Open().Forget();

    protected override void OnDestroy()
    {
        hall.Clear();
        hall.Dismiss(true);
        SWindow.Messenger.UnregisterAll(this);
    }

    private async Task Open()
    {
        GraphicsSettingWindow = new SGraphicsSettingWindow { WindowManager = hall };
        GraphicsSettingWindow.Create();
        await GraphicsSettingWindow.Show(false);
    }
}
