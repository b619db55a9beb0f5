namespace tern.Game;

/// <summary>The treasure hunt: what its round still pays, the last reward on top, and how long it runs.</summary>
public sealed class SItemCollectEventView : SScreen<SUIItemCollectEvent>
{
    public static readonly SHallFeature Row = new("goItemCollect", EGuideType.ItemCollect)
    {
        Key = SRecommendGuideConfig.GUIDE_ITEM_COLLECT,
        IsOpen = static () => SGameConfig.Inst.ItemCollectEventConfig.Collects.Count > 0,
        Conditions = static () => Hunt.Conditions,
        Hunt = static () => Hunt,
        Open = static () => SViewCtl.Inst.uiItemCollectEvent.Show(),
        NeedsServer = true,
    };

    private const float SlideSeconds = 1;

    private readonly List<SItemCollectEventItemView> itemsList = [];
    private IReadOnlyList<SItemCollectMission> missions = [];

    private static SItemCollectEvent Hunt => SItemCollectEvent.Inst;

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.m_buttonInfo.Command = new UiCommand(static () => SViewCtl.Inst.uiItemCollectEventHelp.Show());
    }

    protected internal override void OnShow()
    {
        InitItemCollectEventView();
        UI.m_show.Play().Forget();
        if (SClientCfg.Inst.IsGuided(EGuideType.ItemCollect)) return;
        SClientCfg.Inst.SaveData(EGuideType.ItemCollect);
        SViewCtl.Inst.uiItemCollectEventHelp.Show();
        SViewCtl.Inst.HallView.Refresh();
    }

    protected override void OnSecond()
    {
        UI.m_textTime.Text = SViewCtl.GetFormatTimeLeft(Hunt.CloseAt - STime.NowAt());
        // The hall has begun the next round.
        if (missions != Hunt.Missions) InitItemCollectEventView();
    }

    private void InitItemCollectEventView()
    {
        missions = Hunt.Missions;
        var now = missions.TakeWhile(static mission => mission.ItemCount <= Hunt.ItemCount).Count();
        ShowGoal(now);
        while (itemsList.Count < missions.Count)
        {
            itemsList.Add(new SItemCollectEventItemView());
            UI.m_goItemList.Add(itemsList[^1].Node);
        }
        for (var i = 0; i < itemsList.Count; i++)
        {
            var index = missions.Count - 1 - i;
            itemsList[i].Node.Visible = index >= 0;
            if (index >= 0) itemsList[i].SetData(missions[index], index == now, index);
        }
        if (missions.Count > 0) ScrollTo(itemsList[Math.Max(missions.Count - 1 - now, 0)].Node).Forget();
    }

    /// <summary>The way from the last reward that was reached to the next.</summary>
    private void ShowGoal(int now)
    {
        UI.m_eggs.Visible = Hunt.ItemUid != "trophy";
        UI.m_imageItem.Picture = SViewCtl.GetImagePath(new SRewardCollectEventItem(Hunt.ItemUid == "trophy" ? 0 : 1));
        UI.m_found.Set(now == missions.Count);
        if (now == missions.Count)
        {
            UI.m_sliderValue.Text = SLocalization.Inst.GetText("halltop.max");
            UI.m_sliderValue.Value = 1;
            return;
        }
        var from = now > 0 ? missions[now - 1].ItemCount : 0;
        var (found, way) = (Hunt.ItemCount - from, missions[now].ItemCount - from);
        UI.m_sliderValue.Text = $"{found}/{way}";
        if (UI.m_sliderValue.Value > (float)found / way) UI.m_sliderValue.Value = 0;
        _ = UI.m_sliderValue.TweenValue((float)found / way, SlideSeconds);
        if (missions[now].RewardPackage.Rewards.FirstOrDefault() is { } reward) UI.m_reward.View.SetItemData(reward);
    }

    private async Task ScrollTo(UiNode row)
    {
        // Whenever it was added, by then it has its place.
        await DelayFrame(2);
        UI.m_scrollRect.ScrollTo(row.Y - (UI.m_scrollRect.Height - row.Height) / 2, 0);
    }
}
