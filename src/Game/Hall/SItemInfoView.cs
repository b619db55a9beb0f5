namespace tern.Game;

public partial class SUIItemInfo
{
    /// <summary>Fills the cell.</summary>
    public SItemInfoView View => field ??= new SItemInfoView(this);
}

/// <summary>
/// The cell that shows a reward, the same on every screen. A layout holds it as Components/ItemInfo, a list takes it as its
/// item: <c>cell.View.SetItemData(reward)</c>.
/// </summary>
public sealed class SItemInfoView(SUIItemInfo aCell)
{
    private readonly SUIItemInfo cell = aCell;

    /// <summary>Lights the reward up when it is shown.</summary>
    public bool isEffect { get; set; }

    /// <summary>Lets <see cref="ShowCoinEffect"/> sparkle.</summary>
    public bool isCoinEffect { get; set; }

    /// <summary>The one shown last.</summary>
    public SReward? reward { get; private set; }

    public UiNode goEffectInfo => cell.m_goEffectInfo;

    /// <summary>Where the reward flies from.</summary>
    public System.Numerics.Vector2 Place => cell.m_imageIcon.ScreenCenter;

    public void SetItemData(SReward aReward)
    {
        Fill(aReward, "");
        goEffectInfo.Visible = cell.m_goEffect.Visible = isEffect;
        cell.m_goCoinEffect.Visible = false;
    }

    /// <summary>The same with "x3" for a number.</summary>
    public void SetVipData(SReward aReward) => Fill(aReward, "x");

    public void ShowCoinEffect()
    {
        if (isCoinEffect) goEffectInfo.Visible = cell.m_goCoinEffect.Visible = true;
    }

    /// <summary>Once a second for a running buff: what is left of it. Its end hides the cell.</summary>
    public void BuffTime()
    {
        if (reward is not SRewardBuff buff) return;
        var left = SPlayer.Inst.GetBuffExpireAt(buff.BuffId) - STime.NowAt();
        cell.m_textCount.Text = SViewCtl.GetFormatTime((int)left);
        if (left <= 0) cell.Visible = false;
    }

    private void Fill(SReward aReward, string times)
    {
        reward = aReward;
        cell.m_imageIcon.Picture = SViewCtl.GetImagePath(aReward);
        cell.m_textCount.Text = SAmount.Of(aReward, times);
    }
}
