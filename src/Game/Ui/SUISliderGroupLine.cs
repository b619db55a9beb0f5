namespace tern.Game;

/// <summary>A bar that is parted by as many lines as its end counts, ten at most.</summary>
public partial class SUISliderGroupLine
{
    partial void OnBound()
    {
        m_sliderCount.Max = 2;
        for (var i = 0; i < m_goImageLine.Children.Count; i++)
        {
            var line = m_goImageLine.Children[i];
            line.Visible = m_sliderCount.Max > i;
            line.X = Width * (i + 1) / (m_sliderCount.Max + 1);
        }
    }
}
