using Quill.UI.Binding;
using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>The way out of a daily challenge that has ended: back to the calendar.</summary>
public abstract class SDailyResultViewModel : SViewModelBase
{
    protected SDailyResultViewModel()
    {
        CloseSuccessRequest = new(this);
        ClickClose = new UiCommand(OnClose, Gate);
    }

    public UiCommand ClickClose { get; }

    /// <summary>The level is gone, and the popup goes too.</summary>
    public InteractionRequest CloseSuccessRequest { get; }

    protected UiGate Gate { get; } = new();

    /// <summary>What the player shall see before the calendar comes back.</summary>
    protected virtual Task ShowGains() => Task.CompletedTask;

    private async Task OnClose()
    {
        await ShowGains();
        SClientCfg.Inst.isSeasonDailyChallengeBack = true;
        SViewCtl.Inst.CloseGame();
        CloseSuccessRequest.Raise();
        await SSeasonDailyChallengeFrameWindow.Inst.Show(true);
    }
}

/// <summary>After a won challenge.</summary>
public sealed class SSeasonDailyChallengeLevelCompleteViewModel : SDailyResultViewModel
{
    /// <summary>The cards that the win has paid; none when it was not the first one.</summary>
    public SRewardPackage? Package { get; set; }

    protected override Task ShowGains() => Package is { } package ? SClientCfg.Inst.GainThemeCollectPacakge(package, false) : Task.CompletedTask;
}

/// <summary>After a lost one: the same level can be tried again.</summary>
public sealed class SSeasonDailyChallengeLevelLossViewModel : SDailyResultViewModel
{
    public SSeasonDailyChallengeLevelLossViewModel()
    {
        AdSuccessRequest = new(this);
        ClickAd = new UiCommand(OnAd, Gate);
    }

    public UiCommand ClickAd { get; }

    /// <summary>The ad has been watched: the popup makes way for the board.</summary>
    public InteractionRequest AdSuccessRequest { get; }

    private async Task OnAd()
    {
        if (!await SSeasonDailyChallengeFrameViewModel.WatchAd()) return;
        AdSuccessRequest.Raise();
        if (!await SLevelEntry.Reopen(new SLevelBaggage(Ad: true))) await SSeasonDailyChallengeFrameWindow.Open();
    }
}
