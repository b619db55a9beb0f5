namespace tern.Game;

/// <summary>One racer of the level race: the own lane is marked.</summary>
public sealed class SGameWinRacingItemView(SUIWinRacer aRow, UiImage aCar)
{
    private const float Start = 346;
    private const float Way = 480;

    /// <param name="aData">The racer.</param>
    /// <param name="aRankingIndex">1 to 5.</param>
    /// <param name="aBest">The best score of the race, which stands furthest ahead.</param>
    public void SetData(SRacer aData, int aRankingIndex, int aBest)
    {
        aRow.m_whose.Set(aData.IsSelf);
        aRow.m_textName.Text = aData.IsSelf ? SLocalization.Inst.GetText("racingshow.you") : aData.Name;
        aRow.m_textRanking.Text = $"{aRankingIndex}/5";
        aCar.X = Start + Way * aData.Score / Math.Max(aBest, 1);
    }
}
