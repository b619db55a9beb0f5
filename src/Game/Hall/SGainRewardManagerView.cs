using System.Numerics;

namespace tern.Game;

/// <summary>
/// Flies what the player has won to the place of the hall that it feeds, over screens and windows alike; the counter there
/// rises as the icons land. Points are in units of the screen. The player owns the reward before it flies. What lies over
/// everything goes first, an ad for example.
/// </summary>
public sealed class SGainRewardManagerView : SSingleton<SGainRewardManagerView>
{
    private const int MostIcons = 50;
    private const int MostFurniture = 6;

    /// <summary>Icons start in groups, and so do the rewards of a list.</summary>
    private const int Group = 5;
    private const int Pause = 50;
    private const int PathPause = 100;

    /// <summary>The share of a straight flight in which the icon grows.</summary>
    private const float Growing = 1 / 6f;

    private readonly List<SUIGoGainRewardItem> icons = [];
    private SUIGainRewardManager ui = null!;
    private SPurse purse = null!;
    private int flights;

    /// <summary>Something is on its way, or about to start.</summary>
    public bool IsFlying => flights > 0;

    private static SViewCtl Flow => SViewCtl.Inst;

    /// <summary>Ends when nothing flies: what is about to cover everything waits for it.</summary>
    public Task Landed() => IsFlying ? WaitUntil(() => !IsFlying) : Task.CompletedTask;

    /// <summary>The rewards tumble out of a place, take a breath and fly home. Ends when the last one has landed.</summary>
    public Task addHallGainRewards(IReadOnlyList<SReward> aRewards, Vector2 aBegin) => Begin(async () =>
    {
        var all = new List<Task>();
        for (var i = 0; i < aRewards.Count; i++)
        {
            all.Add(Scatter(aRewards[i], aBegin, i));
            if (i % 2 == 0 && i < aRewards.Count - 1) await STask.Delay(Pause);
        }
        await Task.WhenAll(all);
    });

    /// <summary>One reward goes straight where it belongs.</summary>
    /// <param name="aReward">The reward.</param>
    /// <param name="aBegin">From here.</param>
    /// <param name="aIsScale">It grows out of the place first.</param>
    /// <param name="aEnd">A place of its own to fly to, where no counter rises.</param>
    public Task addItemEffect(SReward aReward, Vector2 aBegin, bool aIsScale, Vector2? aEnd = null) => aReward switch
    {
        { IsCoin: true } => Fly(aReward, Shares(aReward), "toss", aBegin, 0, aEnd),
        { IsLife: true } or SRewardItem or SRewardBuff => Fly(aReward, Shares(aReward), "direct", aBegin, aIsScale ? 0 : Growing, aEnd),
        // What has no counter is the player's without a flight.
        _ => Task.CompletedTask,
    };

    /// <summary>Pays coins that the player has won before the eyes of who goes on without a look into the hall.</summary>
    public Task FlyToPurse(int aCoins, Vector2 aBegin)
    {
        return aCoins <= 0 ? Task.CompletedTask : Begin(async () =>
        {
            purse.Open(aCoins);
            SEffSound.Inst.Play(EEffSoundId.OverGiveGoldCoins);
            var all = new List<Task>();
            foreach (var share in Shares(new SRewardCoin(aCoins)))
            {
                all.Add(Pay(share));
                if (all.Count % Group == 0) await STask.Delay(Pause);
            }
            await Task.WhenAll(all);
            await purse.Close();
        });

        async Task Pay(int share)
        {
            await Fly(null, SViewCtl.GetImagePath(new SRewardCoin(share)), "", "toss", aBegin, () => purse.Point, Bend(), 0, false);
            purse.Add(share);
        }
    }

    /// <summary>Things that were collected fly to the goal of the hunt.</summary>
    public Task addGainItemByPath(string aImagePath, int aCount, Vector2 aBegin) => Begin(async () =>
    {
        var all = new List<Task>();
        for (var i = 0; i < aCount; i++)
        {
            var (found, last) = (new SRewardCollectEventItem(0, aCount), i == aCount - 1);
            all.Add(Fly(found, aImagePath, $"x{aCount}", "path", aBegin, () => Flow.HallView.CollectPoint, Bend(), 0, last));
            await STask.Delay(PathPause);
        }
        await Task.WhenAll(all);
    });

    /// <summary>Only what happens at the counter.</summary>
    /// <param name="aReward">What arrives.</param>
    /// <param name="aIsFinish">Nothing more of it follows.</param>
    public void PlayChangeCountEffect(SReward aReward, bool aIsFinish)
    {
        switch (aReward)
        {
            case { IsCoin: true }:
                Flow.HallTopView.PlayCoinsEffect(aReward.Amount);
                break;
            case { IsLife: true }:
                Flow.HallTopView.PlayLifeEffect(aReward.Amount);
                break;
            case SRewardBuff { BuffId: EBuffId.LifeLimitless }:
                Flow.HallTopView.PlayLifeEffect(0);
                break;
            case SRewardItem or SRewardBuff:
                Flow.HallView.PlayGainItemEffect();
                break;
            case { IsCollectEventItem: true }:
                Flow.HallView.PlayGainItemCollectEffect();
                Flow.HallView.ChangeItemCollect(aReward.Amount, aIsFinish);
                break;
            case { IsFurniturePoint: true }:
                Flow.HallView.PlayHomeDecorationEffect();
                break;
        }
    }

    protected override void onInit()
    {
        ui = SUIGainRewardManager.CreateInstance()!;
        purse = new SPurse(ui.m_purse);
        ui.Touchable = false;
        UiRoot.Current.AddOnTop(ui);
        // Over what comes up there while something flies, too.
        ui.SortingOrder++;
        ui.Fill();
    }

    protected override void onDispose() => ui.Destroy();

    /// <summary>How a reward is divided among icons: equal shares, and the rest with the last.</summary>
    internal static int[] Shares(SReward aReward)
    {
        var amount = aReward.Amount;
        var count = aReward switch
        {
            // One icon for two coins, but a single coin flies too.
            { IsCoin: true } => Math.Clamp(amount / 2, Math.Min(amount, 1), MostIcons),
            { IsCollectEventItem: true } => Math.Min(amount, MostIcons),
            { IsFurniturePoint: true } => Math.Min(amount, MostFurniture),
            _ => Math.Min(amount, 1),
        };
        if (count <= 0) return [];
        var shares = Enumerable.Repeat(amount / count, count).ToArray();
        shares[^1] = amount - (count - 1) * shares[0];
        return shares;
    }

    /// <summary>Rewards at even places of a list fall to the left, the others to the right.</summary>
    private Task Scatter(SReward reward, Vector2 from, int place) => reward switch
    {
        { IsCoin: true } or { IsLife: true } or { IsCollectEventItem: true } or { IsFurniturePoint: true } or SRewardItem or SRewardBuff =>
            Fly(reward, Shares(reward), place % 2 == 0 ? "scatterLeft" : "scatterRight", from, 0, null),
        _ => Task.CompletedTask,
    };

    /// <summary>It counts as flying from now on, and starts when it can be seen.</summary>
    private async Task Begin(Func<Task> flight)
    {
        flights++;
        try
        {
            await SOnTop.Gone();
            await flight();
        }
        finally
        {
            flights--;
        }
    }

    private Task Fly(SReward reward, int[] shares, string clip, Vector2 from, float skipped, Vector2? end) => Begin(async () =>
    {
        var all = new List<Task>(shares.Length);
        SEffSound.Inst.PlayTogether(reward.IsCoin ? EEffSoundId.OverGiveGoldCoins : EEffSoundId.OverSettlementRewards);
        for (var i = 0; i < shares.Length; i++)
        {
            var share = reward.WithAmount(shares[i]);
            var label = reward switch
            {
                SRewardBuff => SViewCtl.GetFormatTime(shares[i]),
                SRewardItem or { IsLife: true } => $"x{shares[i]}",
                _ => "",
            };
            Func<Vector2> to = end is { } own ? () => own : () => TargetOf(reward);
            all.Add(Fly(end == null ? share : null, SViewCtl.GetImagePath(reward), label, clip, from, to, Bend(), skipped, i == shares.Length - 1));
            if (i % Group == 0 && i < shares.Length - 1) await STask.Delay(Pause);
        }
        await Task.WhenAll(all);
    });

    /// <summary>One icon. Whatever becomes of its flight, what it carries arrives.</summary>
    private async Task Fly(SReward? share, string picture, string label, string clip, Vector2 from, Func<Vector2> to, Vector2 bend, float skipped, bool last)
    {
        try
        {
            var icon = icons.Find(static icon => !icon.Visible) ?? AddIcon();
            icon.m_load_item.Picture = picture;
            icon.m_textCount.Text = label;
            await icon.Fly(clip, from, to, bend, skipped);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            logger.Error("A reward could not fly.", e);
            SLogService.CatchError(e);
        }
        finally
        {
            if (share != null && !ui.IsDestroyed) PlayChangeCountEffect(share, last);
        }
    }

    private SUIGoGainRewardItem AddIcon()
    {
        var icon = SUIGoGainRewardItem.CreateInstance()!;
        ui.Add(icon);
        icons.Add(icon);
        return icon;
    }

    private static Vector2 Bend()
    {
        var dice = SHost.Current.EffectRandom;
        return new Vector2(0.7f + 0.6f * dice.NextSingle(), 0.7f + 0.6f * dice.NextSingle());
    }

    private static Vector2 TargetOf(SReward reward) => reward switch
    {
        { IsCoin: true } => Flow.HallTopView.CoinPoint,
        { IsLife: true } or SRewardBuff { BuffId: EBuffId.LifeLimitless } => Flow.HallTopView.LifePoint,
        { IsCollectEventItem: true } => Flow.HallView.CollectPoint,
        { IsFurniturePoint: true } => Flow.HallView.HomePoint,
        _ => Flow.HallView.PlayPoint,
    };
}
