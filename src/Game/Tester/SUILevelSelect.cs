using System.Globalization;

namespace tern.Game;

/// <summary>Picks a number by steps or by a drag.</summary>
public partial class SUILevelSelect
{
    public event Action<int>? Picked;

    /// <summary>Shows a value without picking it.</summary>
    public void Show(string aTitle, int aMin, int aMax, int aValue)
    {
        m_title.Text = aTitle;
        (m_slider.Min, m_slider.Max, m_slider.Value) = (aMin, aMax, aValue);
        Tell(aValue);
    }

    partial void OnBound()
    {
        m_slider.Changed += () => Pick((int)m_slider.Value);
        m_prev.Click += () => Step(-1);
        m_next.Click += () => Step(1);
    }

    private void Step(int by)
    {
        var value = (int)m_slider.Value + by;
        if (value < m_slider.Min || value > m_slider.Max) return;
        m_slider.Value = value;
        Pick(value);
    }

    private void Pick(int value)
    {
        Tell(value);
        Picked?.Invoke(value);
    }

    private void Tell(int value) => m_slider.m_value.Text = value.ToString(CultureInfo.InvariantCulture);
}
