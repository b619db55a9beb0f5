namespace Tern.Playground;

/// <summary>Loads packages of layouts and shows a component of one.</summary>
internal sealed class UIPackageTest : SceneComponent
{
    private UiComponent? pause;

    protected override void OnStart() => Run().Forget();

    protected override void OnDestroy() => pause?.Destroy();

    private async Task Run()
    {
        Fonts.Current.DefaultFile = "ChangaOne-Regular.ttf";
        foreach (var name in (string[])["Base", "Components"])
        {
            // The playground's start has loaded them already.
            SUIPackages.Inst.UnloadPackage(name);
            await SUIPackages.Inst.LoadPackage(name);
        }
        if (IsDestroyed) return;
        UiRoot.Current.Add(pause = UiPackages.Current.Create("Components/GamePause"));
    }
}
