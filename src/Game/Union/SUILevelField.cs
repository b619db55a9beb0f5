using System.Globalization;

namespace tern.Game;

public partial class SUILevelField
{
    private int level = SUnion.LeastRequireLv;

    /// <summary>What is typed, and where nothing is, what stood there before.</summary>
    public int Level
    {
        get => int.TryParse(m_inputLv.Text, NumberStyles.None, CultureInfo.InvariantCulture, out var typed) ? Bound(typed) : level;
        set
        {
            level = Bound(value);
            m_inputLv.Text = $"{level}";
        }
    }

    private static int Bound(int level) => Math.Clamp(level, SUnion.LeastRequireLv, SUnion.MostRequireLv);

    partial void OnBound()
    {
        m_inputLv.Accepts = char.IsAsciiDigit;
        // It shows what counts.
        m_inputLv.Left += () => Level = Level;
        m_buttonLower.Click += () => Level--;
        m_buttonAdd.Click += () => Level++;
    }
}
