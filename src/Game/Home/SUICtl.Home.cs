/*
 * Hands out the view models of the home screens through Shared; SHomeDecorationWindow binds its
 * buttons to HomeDecorationViewModel.
 */
namespace tern.Game;

public sealed partial class SUICtl
{
    public SHomeDecorationGuideViewModel HomeDecorationGuideViewModel => Shared<SHomeDecorationGuideViewModel>();

    public SHomeDecorationRoomsViewModel HomeDecorationRoomsViewModel => Shared<SHomeDecorationRoomsViewModel>();

    public SHomeDecorationViewModel HomeDecorationViewModel => Shared<SHomeDecorationViewModel>();
}
