using System.Numerics;

namespace tern.Game;

/// <summary>
/// Hands over what was bought or fetched: it stands in the light for a moment, then flies to the counters, which follow it.
/// The player owns it before. Screen and window show the same.
/// </summary>
/// <param name="aUi">The layout on which it plays.</param>
/// <param name="aHost">Shows the layout; when it hides, this ends.</param>
internal sealed class SPurchaseClaim(SUIPurchaseClaim aUi, SShowing aHost)
{
    private const int ShowDelay = 300;
    private const int LookDelay = 600, LongLookDelay = 1400, ManyGoods = 4;
    private const int LeaveDelay = 700;
    private const int CloseDelay = 1000;
    private const float FadeSeconds = 0.2f, FlySeconds = 0.3f, CountSeconds = 0.4f;
    private const float Small = 0.7f, IconSide = 172, CounterSide = 113;
    private const float CounterPulse = 1.3f, ButtonPulse = 1.06f;

    /// <summary>So many goods: how large they are, and where they stand, upwards from a point below the light.</summary>
    private static readonly Row[] rows =
    [
        new(2.5f, 220, [new(0, 220)]),
        new(1.7f, 220, [new(-200, 220), new(200, 220)]),
        new(1.7f, 170, [new(-200, 100), new(0, 240), new(200, 100)]),
        new(1.2f, 140, [new(-340, 50), new(-145, 230), new(145, 230), new(340, 50)]),
        new(1.2f, 105, [new(-340, 50), new(-145, 230), new(145, 230), new(340, 50), new(0, -20)]),
        new(1.2f, 90, [new(-340, 50), new(-145, 230), new(145, 230), new(340, 50), new(-145, -50), new(145, -50)]),
        new(1.2f, 90, [new(-340, 50), new(-145, 230), new(145, 230), new(340, 50), new(-145, -50), new(145, -50), new(0, 75)], 0.82f),
        new(1.2f, 65, [new(-340, 50), new(340, 50), new(-145, 280), new(145, 280), new(-145, -150), new(145, -150), new(-100, 75), new(100, 75)]),
    ];

    private readonly List<SUIPurchaseGood> goods = [];
    private int coins;

    private static SHallTopViewModel Counters => SUICtl.Inst.HallTopViewModel;

    public async Task Play(SRewardPackage aPackage)
    {
        foreach (var good in goods) good.Visible = false;
        Counters.Await(aPackage.Rewards);
        Light([.. aPackage.Rewards.Where(static reward => !reward.IsForAlbum)]);
        aUi.ClipSet!.Play("Show").Forget();
        await aHost.Delay(ShowDelay);
        var hasPacks = aPackage.HaveCardPackage;
        foreach (var group in aPackage.Rewards.Chunk(rows.Length))
        {
            LayOut(group);
            aUi.ClipSet!.Play("Burst").Forget();
            await aHost.Delay(group.Length < ManyGoods ? LookDelay : LongLookDelay);
            if (hasPacks) await SClientCfg.Inst.GainThemeCollectPacakge(aPackage, false);
            hasPacks = false;
            aUi.ClipSet!.Play("Fly").Forget();
            for (var i = 0; i < group.Length; i++) Fly(goods[i], group[i]).Forget();
            await aHost.Delay(LeaveDelay);
        }
        aUi.ClipSet!.Play("Close").Forget();
        await aHost.Delay(CloseDelay);
    }

    private static bool IsForLives(SReward reward) => reward.IsLife || reward is SRewardBuff { BuffId: EBuffId.LifeLimitless };

    /// <summary>Only what gets something comes out of the veil, and looks as it does below.</summary>
    private void Light(List<SReward> flying)
    {
        var isOver = SViewCtl.Inst.uiShopShow.Active;
        aUi.m_place.Set(isOver);
        aUi.m_goCoin.m_has.Set(!isOver);
        aUi.m_goCoin.Visible = aUi.m_coinGlow.Visible = flying.Exists(static reward => reward.IsCoin);
        aUi.m_goLife.Visible = aUi.m_textLife.Visible = aUi.m_lifeGlow.Visible = flying.Exists(IsForLives);
        aUi.m_play.Set(flying.Exists(static reward => !reward.IsCoin && !IsForLives(reward)));
        aUi.m_goods.Set(flying.TrueForAll(static reward => reward.IsCoin));
        SHallView.ShowLevel(aUi.m_goButtonPlay, aUi.m_difficulty);
        ShowCoins(Counters.Coins);
        SHallTopView.UpDateLife(aUi.m_goLife, aUi.m_textLife);
    }

    private void LayOut(SReward[] rewards)
    {
        while (goods.Count < rewards.Length)
        {
            goods.Add(SUIPurchaseGood.CreateInstance()!);
            aUi.m_cells.Add(goods[^1]);
        }
        var row = rows[rewards.Length - 1];
        aUi.m_cells.Scale = new Vector2(row.Scale);
        for (var i = 0; i < rewards.Length; i++)
        {
            var (good, reward, place) = (goods[i], rewards[i], row.Places[i]);
            good.m_imageIcon.Picture = SViewCtl.GetImagePath(reward);
            good.m_textCount.Text = reward.IsCoin ? Figure(reward.Amount) : SAmount.Of(reward, "x");
            good.m_trail.Visible = false;
            good.SetPosition(place.X - good.Width / 2, row.Middle - place.Y - good.Height / 2);
            good.Alpha = 0;
            good.Scale = new Vector2(row.GoodScale * Small);
            good.Visible = true;
            Tweens.Fade(good, 1, FadeSeconds);
            Tweens.Scale(good, row.GoodScale, FadeSeconds, Ease.OutBack);
        }
    }

    private async Task Fly(SUIPurchaseGood good, SReward reward)
    {
        if (reward.IsForAlbum)
        {
            good.Visible = false;
            return;
        }
        var target = reward.IsCoin ? aUi.m_goCoin.m_icon : IsForLives(reward) ? aUi.m_goLife.m_icon : (UiNode)aUi.m_goButtonPlay;
        var (group, from) = (aUi.m_cells, new Vector2(good.X, good.Y));
        var to = group.FromScreen(target.ScreenCenter) - good.Size / 2;
        good.m_trail.Rotation = MathF.Atan2(to.Y - from.Y, to.X - from.X) * 180 / MathF.PI;
        good.m_trail.Scale = new Vector2(1 / group.Scale.X);
        good.m_trail.Visible = true;
        _ = Tweens.Scale(good, CounterSide / (IconSide * group.Scale.X), FlySeconds, Ease.InQuad);
        await Tweens.Move(good, to, FlySeconds, Ease.InQuad).Done;
        good.Visible = false;
        SViewCtl.gainItemManage.PlayChangeCountEffect(reward, true);
        target.Pulse(target == aUi.m_goButtonPlay ? ButtonPulse : CounterPulse).Forget();
        SHallTopView.UpDateLife(aUi.m_goLife, aUi.m_textLife);
        if (reward.IsCoin) _ = Tweens.Value(this, coins, Counters.Coins, CountSeconds, static (claim, now) => claim.ShowCoins((int)now));
    }

    private void ShowCoins(int now)
    {
        coins = now;
        aUi.m_goCoin.Text = Figure(now);
    }

    private static string Figure(int number) => number.ToString("N0", SLocalization.Inst.CultureInfo);

    /// <param name="Scale">Of the whole group.</param>
    /// <param name="Middle">What stands in the middle of the light.</param>
    /// <param name="Places">Of the goods.</param>
    /// <param name="GoodScale">Of each, where they would touch.</param>
    private sealed record Row(float Scale, float Middle, Vector2[] Places, float GoodScale = 1);
}
