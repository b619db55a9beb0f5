using Quill.UI.Binding;
using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>How many goods of the running challenge are still on the shelves.</summary>
public sealed class SGameSeasonDailyTopViewModel : SViewModelBase
{
    private const float CountSeconds = 0.3f;

    private int cardCountMax;
    private int cardCount;

    public SGameSeasonDailyTopViewModel()
    {
        PauseSuccessRequest = new(this);
        ClickHead = new UiCommand(OnHead);
        ClickPause = new UiCommand(OnPause);
    }

    public int CardCountMax
    {
        get => cardCountMax;
        private set => Set(ref cardCountMax, value);
    }

    public int CardCount
    {
        get => cardCount;
        private set => Set(ref cardCount, value);
    }

    public UiCommand ClickHead { get; }
    public UiCommand ClickPause { get; }

    /// <summary>The level stands still: the pause window comes up.</summary>
    public InteractionRequest PauseSuccessRequest { get; }

    private static int CardsLeft => SGame.Inst.MaxCardCount - SGame.Inst.MatchedCardCount;

    public void Init()
    {
        Tweens.Kill(this);
        (CardCountMax, CardCount) = (SGame.Inst.MaxCardCount, CardsLeft);
    }

    /// <summary>Counts to what is left now.</summary>
    public void UpdateCardCount()
    {
        Tweens.Kill(this);
        _ = Tweens.Value(this, CardCount, CardsLeft, CountSeconds, static (model, count) => model.CardCount = (int)MathF.Round(count), Ease.OutQuart);
    }

    /// <summary>Testers win with it.</summary>
    private static Task OnHead() => STester.Inst.EnableTester && !SGame.Inst.IsOver ? SGame.Inst.ToWin() : Task.CompletedTask;

    private void OnPause()
    {
        if (!SGame.Inst.IsGameing) return;
        SGame.Inst.Pause();
        PauseSuccessRequest.Raise();
    }
}
