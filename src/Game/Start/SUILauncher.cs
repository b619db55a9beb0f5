namespace tern.Game;

public partial class SUILauncher
{
    private const float BirdAhead = -60;

    /// <summary>Shows how far the game is, 0 to 1, in the bar and by the bird that flies along.</summary>
    public void ShowProgress(float aProgress)
    {
        m_LoadingSlider.Value = aProgress;
        m_LoadingSlider.Text = $"{MathF.Round(Math.Min(aProgress, 1) * 100)}%";
        m_tern.X = BirdAhead + Math.Min(aProgress, 1) * m_LoadingSlider.Width;
    }
}
