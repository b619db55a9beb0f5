/*
 * Turns presses on the top bar into calls on the running level, and on the view for the popup.
 * Each handler checks the state of the level or the tester switch first, and a press that does not
 * fit does nothing.
 */
using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>What the buttons of the top bar do.</summary>
public sealed class SGameTopViewModel : SViewModelBase
{
    private readonly SGameTopView view;

    public SGameTopViewModel(SGameTopView aView)
    {
        view = aView;
        ClickPause = new UiCommand(OnPause);
        ClickHead = new UiCommand(OnHead);
        ClickPopup = new UiCommand(OnPopup);
        ClickSwitchWall = new UiCommand(OnSwitchWall);
    }

    public UiCommand ClickPause { get; }
    public UiCommand ClickHead { get; }
    public UiCommand ClickPopup { get; }
    public UiCommand ClickSwitchWall { get; }

    private static void OnPause()
    {
        var game = SGame.Inst;
        // A level that is not in play, such as one already paused, gets no second pause and no
        // screen.
        if (!game.IsGameing) return;
        SViewCtl.Inst.uiGamePause.Show();
        game.Pause();
    }

    /// <summary>Testers win with it.</summary>
    private static Task OnHead() => STester.Inst.EnableTester && !SGame.Inst.IsOver ? SGame.Inst.ToWin() : Task.CompletedTask;

    private static Task OnSwitchWall() => SGame.Inst.IsPrepared ? SGame.Inst.NextWall() : Task.CompletedTask;

    private void OnPopup()
    {
        if (!SGame.Inst.IsOver) view.OpenPopup();
    }
}
