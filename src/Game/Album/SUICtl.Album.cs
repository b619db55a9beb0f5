namespace tern.Game;

// The view models of the album's windows.
public sealed partial class SUICtl
{
    public SThemeCollectOpenPacakgeViewModel ThemeCollectOpenPacakgeViewModel => Shared<SThemeCollectOpenPacakgeViewModel>();
}
