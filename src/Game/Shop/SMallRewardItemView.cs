namespace tern.Game;

public partial class SUIMallReward
{
    /// <summary>Fills the cell.</summary>
    public SMallRewardItemView View => field ??= new SMallRewardItemView(this);
}

/// <summary>A reward on a card of the shop.</summary>
public sealed class SMallRewardItemView(SUIMallReward aCell)
{
    public void SetData(SReward aReward)
    {
        aCell.m_imageIcon.Picture = SViewCtl.GetImagePath(aReward);
        aCell.m_textCount.Text = SAmount.Of(aReward, "x");
    }
}
