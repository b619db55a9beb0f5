namespace tern.Game;

// What only testers open.
public sealed partial class SViewCtl
{
    public SDebugView DebugView => uiDebug.View<SDebugView>();
}
