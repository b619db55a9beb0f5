namespace tern.Game;

// The pass.
public sealed partial class SViewCtl
{
    public SPassEventView PassEventView => uiPassEvent.View<SPassEventView>()!;
}
