/*
 * Flashes the mark of the value that a reward bar has reached: OnBound collects the marks, Mark
 * places one, and Flash shows it while its motion plays.
 */
namespace tern.Game;

public partial class SUIProgressBarHomeRewards
{
    private SUIGoProgressBarHomeRewardsValue[] marks = [];

    /// <summary>Lets the mark light up that the bar has reached.</summary>
    public void Mark(int aValue)
    {
        if (aValue < 1 || aValue > marks.Length) return;
        var mark = marks[aValue - 1];
        // Centres the mark on the bar's end: with Width 900, Max 9 and value 3 its middle is at
        // 300.
        mark.X = Width * aValue / Max - mark.Width / 2;
        Flash(mark).Forget();
    }

    partial void OnBound() =>
        marks = [m_GoValue1, m_GoValue2, m_GoValue3, m_GoValue4, m_GoValue5, m_GoValue6, m_GoValue7, m_GoValue8, m_GoValue9];

    private static async Task Flash(SUIGoProgressBarHomeRewardsValue mark)
    {
        mark.Visible = true;
        await mark.m_show.Play();
        mark.Visible = false;
    }
}
