using System.Numerics;

namespace tern.Game;

/// <summary>Hands the player an item before its guide: what it is called and what it does. It changes no counts.</summary>
public sealed class SGuideItemView : SScreen<SUIGuideItem>
{
    private static readonly Dictionary<EItemId, string> infos = new()
    {
        [EItemId.InitTimeAdd] = "guide.inittimeadd1",
        [EItemId.InitCardChange] = "guide.initcardchange1",
        [EItemId.GameTimeLock] = "guide.timelock",
        [EItemId.GameCardChange] = "guide.cardchange",
        [EItemId.GameCardRemove] = "guide.cardremove",
        [EItemId.GameCardShuffle] = "guide.cardshuffle",
    };

    public SRewardItem? reward { get; set; }

    public static string GetItemName(EItemId aItemId) => SLocalization.Inst.GetText($"item.{(int)aItemId}.name");

    public void SetData(SRewardItem aReward) => reward = aReward;

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Click += OnClose;
        UI.m_buttonGet.Click += OnClose;
    }

    protected internal override void OnShow()
    {
        if (reward == null) return;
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
        if (reward != null) SViewCtl.Inst.addGainGuideItem(reward, from, true, SGuideView.ItemButton(reward.ItemId)?.ScreenCenter ?? Vector2.Zero);
    }
}
