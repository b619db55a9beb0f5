namespace tern.Game;

public partial class SUIRewardShower
{
    public void Fill(SReward aReward)
    {
        m_loadShower.Picture = SViewCtl.GetImagePath(aReward);
        m_textAmount.Text = SAmount.Of(aReward);
    }
}
