namespace tern.Game;

/// <summary>A feature needs the server, and the player is not connected.</summary>
public sealed class SConnectedTipView : SScreen<SUIConnectedTip>
{
    protected internal override void OnCreate() =>
        UI.m_buttonClose.Command = UI.m_buttonContinue.Command = new UiCommand(Root.Hide);

    protected internal override void OnShow() => UI.m_show.Play().Forget();
}
