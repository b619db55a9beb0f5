/*
 * Explains the pass and marks its guide as seen at each showing, also when the player asked for
 * it.
 */
namespace tern.Game;

/// <summary>Explains the pass.</summary>
public sealed class SPassEventHelpView : SScreen<SUIPassEventHelp>
{
    protected internal override void OnCreate() => UI.m_buttonClose.Command = new UiCommand(Root.Hide);

    protected internal override void OnShow()
    {
        SClientCfg.Inst.SaveData(EGuideType.PassEvent);
        UI.m_show.Play().Forget();
    }
}
