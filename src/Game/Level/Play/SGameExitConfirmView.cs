namespace tern.Game;

/// <summary>Asks whether to leave the level that waits, before it costs a life.</summary>
public sealed class SGameExitConfirmView : SScreen<SUIGameExitConfirm>
{
    public SGameExitConfirmViewModel ViewModel { get; } = new();

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Command = ViewModel.ClickClose;
        UI.m_buttonQuit.Command = ViewModel.ClickQuit;
    }

    protected internal override void OnShow()
    {
        // Of a daily challenge only its day is at stake.
        UI.m_stake.Set(SGame.Inst.PlayLevel!.IsChallenge);
        UI.m_show.Play().Forget();
    }
}
