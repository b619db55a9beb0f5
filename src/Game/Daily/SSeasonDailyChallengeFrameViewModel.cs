using Quill.UI.Binding;
using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>What the player has chosen in the calendar, and what follows from it.</summary>
public sealed class SSeasonDailyChallengeFrameViewModel : SViewModelBase
{
    private SDailyChallengeMonth? month;
    private int dayIndex = -1;

    public SSeasonDailyChallengeFrameViewModel()
    {
        (CloseSuccessRequest, LevelPrepareRequest) = (new(this), new(this));
        (BoxPopupSuccessRequest, BoxReceiveSuccessRequest) = (new(this), new(this));
        var gate = new UiGate();
        ClickPlay = new UiCommand(OnPlay, gate);
        ClickClose = new UiCommand(() => CloseSuccessRequest.Raise(), gate);
        ClickBoxes = [.. Enumerable.Range(0, 4).Select(index => new UiCommand(() => OnBox(index)))];
    }

    public UiCommand ClickPlay { get; }
    public UiCommand ClickClose { get; }

    /// <summary>One for each chest, the nearest first.</summary>
    public IReadOnlyList<UiCommand> ClickBoxes { get; }

    public InteractionRequest CloseSuccessRequest { get; }

    /// <summary>A level is about to open: the calendar makes way.</summary>
    public InteractionRequest LevelPrepareRequest { get; }

    /// <summary>Shows what a chest holds. Its context is the chest's number, from 0.</summary>
    public InteractionRequest BoxPopupSuccessRequest { get; }

    /// <summary>A chest has been paid. Its context is the chest's number, from 0.</summary>
    public InteractionRequest BoxReceiveSuccessRequest { get; }

    /// <summary>The chosen day, from 0; -1 for none. It is remembered as a day: the cells of the next month begin elsewhere.</summary>
    public int DayIndex
    {
        get => dayIndex;
        set => Set(ref dayIndex, value);
    }

    /// <summary>The month that is shown.</summary>
    public SDailyChallengeMonth Month => month ??= SDailyChallengeEvent.Inst.ShownMonth;

    public SDailyChallengeDay? Day => Month.Days.ElementAtOrDefault(DayIndex);

    /// <summary>A month that is over has no day to play.</summary>
    public static bool IsOpen(SDailyChallengeDay aDay) => aDay.HasCome && aDay.Month == SDailyChallengeEvent.Inst.CurrentMonth;

    /// <summary>
    /// Takes the month that is to be shown and chooses a day in it: the last choice while it can still be won, else today, else
    /// the first day that is still open.
    /// </summary>
    public void Refresh()
    {
        if (month != SDailyChallengeEvent.Inst.ShownMonth) (month, DayIndex) = (null, -1);
        if (Day is { Completed: false } chosen && IsOpen(chosen)) return;
        var open = Month.Days.Where(static day => day is { Unlocked: true, Completed: false } && IsOpen(day)).ToList();
        var next = open.Find(day => day == Month.Today) ?? open.FirstOrDefault() ?? Day ?? Month.Today;
        DayIndex = (next?.Day ?? 0) - 1;
    }

    private async Task OnPlay()
    {
        if (Day is not { Completed: false } day || !IsOpen(day)) return;
        // Looked for first: nobody shall watch an ad for a level that is not there.
        if (day.PlayLevel is not { } level)
        {
            SViewCtl.Inst.addTip(SLocalization.Inst.GetText("level_not_find"));
            return;
        }
        if (!day.IsFree && !await WatchAd()) return;
        LevelPrepareRequest.Raise();
        if (await SLevelEntry.Open(level, default)) SBgmSound.Inst.Play(EBgmSoundId.Hard);
        else await SSeasonDailyChallengeFrameWindow.Open();
    }

    /// <summary>Every start but the first one of today costs an ad.</summary>
    internal static async Task<bool> WatchAd() =>
        (await SViewCtl.Inst.ShowRewardedAd("adDailyChallengeLevelStart")).Code == EShowRewardedAdCode.ReceivedReward;

    private void OnBox(int index)
    {
        if (Month.Nodes.ElementAtOrDefault(index) is not { Received: false } node) return;
        if (!node.Completed) BoxPopupSuccessRequest.Raise(index);
        else if (node.Receive()) BoxReceiveSuccessRequest.Raise(index);
    }
}
