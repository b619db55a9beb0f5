namespace tern.Game;

/// <summary>The parts of an offer, side by side in its window.</summary>
internal static class SGainItemView
{
    /// <summary>Fills a row with them. Cells that are there already are used again.</summary>
    public static void Fill(UiStack aRow, IEnumerable<SReward> aRewards)
    {
        var count = 0;
        foreach (var reward in aRewards)
        {
            if (count == aRow.Children.Count) aRow.Add(SUIGainItem.CreateInstance()!);
            var cell = (SUIGainItem)aRow.Children[count++];
            cell.m_imageIcon.Picture = SViewCtl.GetImagePath(reward);
            cell.m_textCount.Text = reward.IsCoin ? $"{reward.Amount}" : SAmount.Of(reward, "x");
            cell.Visible = true;
        }
        foreach (var cell in aRow.Children.Skip(count)) cell.Visible = false;
    }
}
