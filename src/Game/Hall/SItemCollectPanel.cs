namespace tern.Game;

/// <summary>The treasure hunt on the hall's main page: what is being collected, how far it is to the next reward, and that.</summary>
internal sealed class SItemCollectPanel
{
    private const float SlideSeconds = 1;
    private const int ClaimPause = 1500;

    private readonly SUIHallMain ui;
    private readonly SHallPadlock? padlock;
    private SReward? shown;
    private (int From, int Target) goal;
    private int count;
    private bool isClaiming;
    private bool? isLocked;

    public SItemCollectPanel(SUIHallMain aUi)
    {
        ui = aUi;
        if (Row is { } row) padlock = new SHallPadlock(row, ui.m_lockItemCollect);
        ui.m_buttonItemCollectGain.Command = new UiCommand(GainItemCollectReward);
        ui.m_buttonItemCollect.Command = new UiCommand(Open);
    }

    /// <summary>Where found things fly to.</summary>
    public UiNode Goal => ui.m_imageItemCollectNeed;

    /// <summary>It has opened, and the player has not seen that yet.</summary>
    public bool IsUnlockDue => padlock is { IsDue: true };

    private static SHallFeature? Row => SHallFeatures.Find(EGuideType.ItemCollect);

    private static IItemCollect? Hunt => Row?.Hunt?.Invoke();

    private static bool IsActive => Row?.IsActive == true;

    private static bool IsNew => !SClientCfg.Inst.IsGuided(EGuideType.ItemCollect);

    /// <summary>Once a second: the next round begins when the last one is over and paid.</summary>
    public void Tick() => Row?.Try(() =>
    {
        if (IsActive && !isClaiming && Hunt is { TimeLeft: <= 0 } hunt && !IsRewardWaiting(hunt)) hunt.Check();
    });

    /// <summary>Time, badge and goal as they stand.</summary>
    /// <param name="aIsAtRest">Nothing is on its way here: what was found can be shown at once.</param>
    public void Refresh(bool aIsAtRest)
    {
        ui.m_goItemCollect.Visible = Hunt != null;
        Row?.Try(() => Show(aIsAtRest));
    }

    private void Show(bool aIsAtRest)
    {
        if (Hunt is not { } hunt) return;
        ShowLocked(padlock!.IsClosed);
        if (isLocked == true) return;
        ui.m_textItemCollectTime.Text = SViewCtl.GetFormatTimeLeft(hunt.TimeLeft);
        if (!isClaiming) InitItemCollectView(hunt, aIsAtRest);
        ChangeItemCollectGainCount(hunt);
    }

    /// <summary>Something that was found has landed. With the last of them the bar follows.</summary>
    public void ChangeItemCollect(bool aIsFinish)
    {
        Goal.Pulse(1.1f, Ease.OutQuad).Forget();
        if (Hunt is not { } hunt) return;
        WriteCount(hunt);
        if (!aIsFinish) return;
        Slide(hunt);
        ChangeItemCollectGainCount(hunt);
    }

    public async Task OpenItemCollectEffect()
    {
        await padlock!.Open(0);
        Refresh(true);
    }

    /// <summary>Claims the first goal that was reached and lets its reward fly.</summary>
    public async Task GainItemCollectReward()
    {
        if (Hunt is not { } hunt || !IsActive) return;
        var index = hunt.Goals.Index().Where(static goal => !goal.Item.Received).Select(static goal => goal.Index).FirstOrDefault(-1);
        if (index < 0 || hunt.ItemCount < hunt.Goals[index].Target)
        {
            Open();
            return;
        }
        var package = hunt.Goals[index].RewardPackage;
        isClaiming = true;
        try
        {
            if (!hunt.Claim(index))
            {
                SViewCtl.Inst.addTip(SLocalization.Inst.GetText("tip.failed"));
                return;
            }
            var place = ui.m_rewardItemCollect.View.Place;
            ui.m_rewardItemCollect.Visible = false;
            ui.m_sliderItemCollect.Value = 0;
            ChangeItemCollectGainCount(hunt);
            await SViewCtl.Inst.GainPackage(package, [place]);
            await STask.Delay(ClaimPause);
        }
        finally
        {
            isClaiming = false;
            shown = null;
            ui.m_rewardItemCollect.Visible = true;
            Refresh(true);
        }
        ui.ClipSet!["animatorItemCollect"].Play("Reward").Forget();
    }

    private static bool IsRewardWaiting(IItemCollect hunt) => hunt.Goals.Any(goal => !goal.Received && goal.Target <= hunt.ItemCount);

    private static void Open() => Row?.Press();

    private void ShowLocked(bool locked)
    {
        if (isLocked == locked) return;
        isLocked = locked;
        ui.m_goItemCollect.Controller("state").Set(locked);
        ui.m_goItemCollectGain.Visible = false;
        if (!locked) return;
        // What the first round will pay.
        var config = SGameConfig.Inst.ItemCollectEventConfig;
        ui.m_textItemCollectLockLv.Text = SLocalization.Inst.GetFormattedText("gamestart.title", config.Conditions.FirstOrDefault()?.Value ?? 0);
        ui.m_sliderItemCollect.Text = "";
        ui.m_sliderItemCollect.Value = 0;
        if (config.Collects.FirstOrDefault()?.Missions.FirstOrDefault()?.Rewards.FirstOrDefault() is { } first) ui.m_rewardItemCollect.View.SetItemData(first);
        padlock!.Close();
    }

    private void InitItemCollectView(IItemCollect hunt, bool isAtRest)
    {
        var from = 0;
        foreach (var (target, received, package) in hunt.Goals)
        {
            if (received)
            {
                from = target;
                continue;
            }
            var reward = package.Rewards.FirstOrDefault();
            if (reward == shown && goal == (from, target))
            {
                if (isAtRest && count != hunt.ItemCount) ChangeItemCollect(true);
                return;
            }
            (shown, goal) = (reward, (from, target));
            ui.m_goItemCollectReward.Visible = true;
            if (reward != null) ui.m_rewardItemCollect.View.SetItemData(reward);
            ui.m_imageItemCollectNeed.Picture = SViewCtl.GetImagePath(new SRewardCollectEventItem(SPlayerFeatures.CollectedKind));
            WriteCount(hunt);
            Slide(hunt);
            return;
        }
        // Everything was found.
        goal = default;
        ui.m_goItemCollectReward.Visible = false;
        ui.m_sliderItemCollect.Text = SLocalization.Inst.GetText("halltop.max");
        ui.m_sliderItemCollect.Value = 1;
    }

    private void WriteCount(IItemCollect hunt)
    {
        count = hunt.ItemCount;
        if (goal.Target > 0) ui.m_sliderItemCollect.Text = $"{hunt.ItemCount - goal.From}/{goal.Target - goal.From}";
    }

    private void Slide(IItemCollect hunt)
    {
        var way = goal.Target - goal.From;
        Tweens.Kill(ui.m_sliderItemCollect);
        _ = ui.m_sliderItemCollect.TweenValue(way > 0 ? Math.Clamp((float)(hunt.ItemCount - goal.From) / way, 0, 1) : 0, SlideSeconds);
    }

    private void ChangeItemCollectGainCount(IItemCollect hunt)
    {
        var waiting = hunt.Goals.Count(goal => !goal.Received && goal.Target <= hunt.ItemCount);
        ui.m_light.Visible = waiting > 0;
        ui.m_goItemCollectGain.Visible = ui.m_goItemCollectReward.Visible && (waiting > 0 || IsNew);
        ui.m_goItemCollectGain.Text = IsNew ? SHallFeature.Mark : $"{waiting}";
    }
}
