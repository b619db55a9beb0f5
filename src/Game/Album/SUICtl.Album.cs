/*
 * Hands out the album's view models through Shared, keeping none of them in a field here. The
 * windows rely on getting the same object at each read: the shop binds its model in OnCreate, then
 * reads the property again in OnBeforeShow to set ClickAll.IsAllowed.
 */
namespace tern.Game;

// The view models of the album's windows.
public sealed partial class SUICtl
{
    public SThemeCollectMainViewModel ThemeCollectMainViewModel => Shared<SThemeCollectMainViewModel>();
    public SThemeCollectHelpViewModel ThemeCollectHelpViewModel => Shared<SThemeCollectHelpViewModel>();
    public SThemeCollectInfoViewModel ThemeCollectInfoViewModel => Shared<SThemeCollectInfoViewModel>();
    public SThemeCollectShopViewModel ThemeCollectShopViewModel => Shared<SThemeCollectShopViewModel>();
    public SThemeCollectOpenPacakgeViewModel ThemeCollectOpenPacakgeViewModel => Shared<SThemeCollectOpenPacakgeViewModel>();
    public SThemeCollectGuideViewModel ThemeCollectGuideViewModel => Shared<SThemeCollectGuideViewModel>();
    public SThemeCollectVisitInfoViewModel ThemeCollectVisitInfoViewModel => Shared<SThemeCollectVisitInfoViewModel>();
}
