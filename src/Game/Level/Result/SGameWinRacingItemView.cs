namespace tern.Game;

/// <summary>One racer of the level race: the own lane is marked.</summary>
public sealed class SGameWinRacingItemView(SUIWinRacer aRow, UiImage aCar)
{
    private const float Start = 346;
    private const float Way = 500;

    /// <param name="aData">The racer.</param>
    /// <param name="aRankingIndex">1 to 5.</param>
    /// <param name="aFinish">The score at the end of the way.</param>
    public void SetData(SRacer aData, int aRankingIndex, int aFinish)
    {
        aRow.m_whose.Set(aData.IsSelf);
        aRow.m_textName.Text = aData.IsSelf ? SLocalization.Inst.GetText("racingshow.you") : aData.Name;
        aRow.m_textRanking.Text = $"{aRankingIndex}/5";
        aCar.X = Start + Way * Math.Clamp((float)aData.Score / Math.Max(aFinish, 1), 0, 1);
    }
}
