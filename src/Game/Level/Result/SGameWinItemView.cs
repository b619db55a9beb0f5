namespace tern.Game;

/// <summary>A reward of a won level. It shows the amount before the player's multiplier, which then stamps itself on it.</summary>
public sealed class SGameWinItemView
{
    private readonly SUIWinCell cell;
    private SReward reward = new SRewardCoin();

    public SGameWinItemView(SUIWinCell aCell)
    {
        cell = aCell;
        cell.ClipSet!.Raised += (operation, _) =>
        {
            if (operation == nameof(ChangeValue)) ChangeValue();
        };
    }

    /// <summary>What the reward has been multiplied by; furniture points never are.</summary>
    public int buffValue { get; private set; } = 1;

    /// <param name="aReward">With its full amount.</param>
    /// <param name="aBuffValue">What is already in the amount.</param>
    /// <param name="aStreakValue">What the streak cup has counted the win, which it tells from the start.</param>
    public void SetData(SReward aReward, int aBuffValue, int aStreakValue)
    {
        buffValue = aReward.IsFurniturePoint ? 1 : aBuffValue;
        Fill(aReward, aReward.Amount / buffValue, buffValue);
        if (buffValue > 1 || aStreakValue < 2 || aReward is not SRewardEventScore { EventId: EEventId.OnlineWinStreakRanking }) return;
        cell.m_texBuff.Text = $"x{aStreakValue}";
        cell.m_goImageBuff.Visible = true;
    }

    /// <summary>A reward that an ad has doubled.</summary>
    public void SetAdData(SReward aReward) => Fill(aReward, aReward.Amount / 2, 2);

    public void PlayBuffEffect()
    {
        if (!reward.IsFurniturePoint) cell.ClipSet!.Play("Buff").Forget();
    }

    public void PlayBuffAdEffect() => cell.ClipSet!.Play("AdBuff").Forget();

    public void ChangeValue() => cell.m_texValue.Text = $"+{reward.Amount}";

    private void Fill(SReward aReward, int shown, int multiple)
    {
        reward = aReward;
        cell.m_imageIcon.Picture = SViewCtl.GetImagePath(aReward);
        cell.m_texValue.Text = $"+{shown}";
        cell.m_texBuff.Text = $"x{multiple}";
        cell.ClipSet!.Play("Normal").Forget();
        cell.m_goImageBuff.Visible = multiple > 1;
    }
}
