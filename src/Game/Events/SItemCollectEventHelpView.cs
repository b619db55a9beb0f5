namespace tern.Game;

/// <summary>How to hunt. The next touch closes it.</summary>
public sealed class SItemCollectEventHelpView : SScreen<SUIItemCollectEventHelp>
{
    protected internal override void OnCreate() => UI.m_buttonClose.Command = new UiCommand(Root.Hide);

    protected internal override void OnShow() => UI.ClipSet!.Play("show").Forget();
}
