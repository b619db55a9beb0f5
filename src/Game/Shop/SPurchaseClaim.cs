using System.Numerics;

namespace tern.Game;

/// <summary>
/// Hands over what was bought or fetched: it lies on a tray for a moment, then flies to the counters, which follow it. The
/// player owns it before. Screen and window show the same.
/// </summary>
/// <param name="aUi">The layout on which it plays.</param>
/// <param name="aHost">Shows the layout; when it hides, this ends.</param>
internal sealed class SPurchaseClaim(SUIPurchaseClaim aUi, SShowing aHost)
{
    private const int ShowDelay = 300;
    private const int LookDelay = 600;
    private const int LeaveDelay = 700;
    private const int CloseDelay = 1000;
    private const float FadeSeconds = 0.2f;
    private const float FlySeconds = 0.3f;
    private const float CellSide = 156, TrayEdge = 60;

    /// <summary>Where so many cells lie, upwards from the middle of the tray.</summary>
    private static readonly Vector2[][] places =
    [
        [new(0, 220)],
        [new(-200, 220), new(200, 220)],
        [new(-200, 100), new(0, 240), new(200, 100)],
        [new(-340, 50), new(-145, 230), new(145, 230), new(340, 50)],
        [new(-340, 50), new(-145, 230), new(145, 230), new(340, 50), new(0, -20)],
        [new(-340, 50), new(-145, 230), new(145, 230), new(340, 50), new(-145, -50), new(145, -50)],
        [new(-340, 50), new(-145, 230), new(145, 230), new(340, 50), new(-145, -50), new(145, -50), new(0, 75)],
        [new(-340, 50), new(340, 50), new(-145, 280), new(145, 280), new(-145, -150), new(145, -150), new(-100, 75), new(100, 75)],
    ];

    private readonly List<SUIMallReward> cells = [];

    private static SHallTopViewModel Counters => SUICtl.Inst.HallTopViewModel;

    public async Task Play(SRewardPackage aPackage)
    {
        foreach (var cell in cells) cell.Visible = false;
        Counters.Await(SReward.CoinsIn(aPackage.Rewards));
        ShowCounters();
        aUi.m_goButtonPlay.Text = SLocalization.Inst.GetFormattedText("hall.level", SPlayer.Inst.ShowLv);
        SpreadTray(Math.Min(aPackage.Rewards.Count, places.Length));
        aUi.ClipSet!.Play("Show").Forget();
        await aHost.Delay(ShowDelay);
        var hasPacks = aPackage.HaveCardPackage;
        foreach (var group in aPackage.Rewards.Chunk(places.Length))
        {
            LayOut(group);
            await aHost.Delay(LookDelay);
            if (hasPacks) await OpenPacks(aPackage);
            hasPacks = false;
            foreach (var cell in cells.Take(group.Length)) Fly(cell).Forget();
            await aHost.Delay(LeaveDelay);
        }
        aUi.ClipSet!.Play("Close").Forget();
        await aHost.Delay(CloseDelay);
    }

    private static bool IsCard(SReward reward) => reward.IsThemeCard || reward.IsThemeCardPacakge;

    /// <summary>The tray holds so many cells with an edge around them.</summary>
    private void SpreadTray(int count)
    {
        var (low, high) = (places[count - 1].Aggregate(Vector2.Min), places[count - 1].Aggregate(Vector2.Max));
        var size = high - low + new Vector2(CellSide + 2 * TrayEdge);
        aUi.m_shelf.SetSize(size.X, size.Y);
        aUi.m_shelf.SetPosition(aUi.m_cells.X + (low.X + high.X - size.X) / 2, aUi.m_cells.Y - (low.Y + high.Y + size.Y) / 2);
    }

    private void LayOut(SReward[] rewards)
    {
        SpreadTray(rewards.Length);
        while (cells.Count < rewards.Length)
        {
            cells.Add(SUIMallReward.CreateInstance()!);
            aUi.m_cells.Add(cells[^1]);
        }
        for (var i = 0; i < rewards.Length; i++)
        {
            var (cell, place) = (cells[i], places[rewards.Length - 1][i]);
            cell.View.SetData(rewards[i]);
            cell.SetPosition(place.X - cell.Width / 2, -place.Y - cell.Height / 2);
            cell.Alpha = 0;
            cell.Visible = true;
            Tweens.Fade(cell, 1, FadeSeconds);
        }
    }

    /// <summary>Cards are opened in their own window; nothing of this lies over it.</summary>
    private async Task OpenPacks(SRewardPackage package)
    {
        foreach (var cell in cells)
            if (cell.View.GetReward() is { } reward && IsCard(reward)) cell.Visible = false;
        aUi.Visible = false;
        try
        {
            await SClientCfg.Inst.GainThemeCollectPacakge(package, false);
        }
        finally
        {
            aUi.Visible = true;
        }
    }

    private async Task Fly(SUIMallReward cell)
    {
        var reward = cell.View.GetReward()!;
        if (IsCard(reward))
        {
            cell.Visible = false;
            return;
        }
        UiNode target = reward switch
        {
            { IsCoin: true } => aUi.m_goCoin,
            { IsLife: true } or SRewardBuff { BuffId: EBuffId.LifeLimitless } => aUi.m_goLife,
            _ => aUi.m_goButtonPlay,
        };
        await Tweens.Move(cell, aUi.m_cells.FromScreen(target.ScreenCenter) - cell.Size / 2, FlySeconds, Ease.InQuad).Done;
        cell.Visible = false;
        SViewCtl.gainItemManage.PlayChangeCountEffect(reward, true);
        ShowCounters();
    }

    private void ShowCounters()
    {
        aUi.m_textCoins.Text = Counters.Coins.ToString("N0", SLocalization.Inst.CultureInfo);
        aUi.m_textLife.Text = Counters.IsLifeBuff ? "∞" : $"{Counters.Life}";
    }
}
