using System.Numerics;

namespace tern.Game;

/// <summary>Hands the player an item before its guide: what it is called and what it does. It changes no counts.</summary>
public sealed class SGuideItemView : SScreen<SUIGuideItem>
{
    private static SViewCtl Flow => SViewCtl.Inst;

    private static readonly Dictionary<EItemId, string> infos = new()
    {
        [EItemId.InitTimeAdd] = "guide.inittimeadd1",
        [EItemId.InitCardChange] = "guide.initcardchange1",
        [EItemId.GameTimeLock] = "guide.timelock",
        [EItemId.GameCardChange] = "guide.cardchange",
        [EItemId.GameCardRemove] = "guide.cardremove",
        [EItemId.GameCardShuffle] = "guide.cardshuffle",
    };

    private SRewardItem reward = null!;

    public static void Open(SRewardItem aReward)
    {
        Flow.GuideItemView.reward = aReward;
        Flow.uiGuideItem.Show();
    }

    public static string GetItemName(EItemId aItemId) => SLocalization.Inst.GetText($"item.{(int)aItemId}.name");

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Click += OnClose;
        UI.m_buttonGet.Click += OnClose;
    }

    protected internal override void OnShow()
    {
        UI.m_imageIcon.Picture = SViewCtl.GetImagePath(reward);
        UI.m_textCount.Text = $"{reward.Amount}";
        UI.m_textName.Text = GetItemName(reward.ItemId);
        if (infos.TryGetValue(reward.ItemId, out var info)) UI.m_textInfo.Text = SLocalization.Inst.GetText(info);
    }

    private void OnClose()
    {
        if (!Root.Active) return;
        var from = UI.m_imageIcon.ScreenCenter;
        Root.Hide();
        Flow.addGainGuideItem(reward, from, true, SGuideView.ItemButton(reward.ItemId)?.ScreenCenter ?? Vector2.Zero);
    }
}
