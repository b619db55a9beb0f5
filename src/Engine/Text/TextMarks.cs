using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine;

/// <summary>What the tags around a letter make of it.</summary>
internal readonly record struct TextMarks
{
    /// <summary>How far a letter lags behind the one before it, in rounds of the wave and of the colours.</summary>
    private const float Lag = 0.09f;
    private const float ColourRounds = 0.35f;
    private const float MostBright = 0.46f;

    public Color? Color { get; init; }

    public Color? Outline { get; init; }

    public string? Link { get; init; }

    /// <summary>How high the letter rides, in parts of its size; 0 when it stands still.</summary>
    public float Wave { get; init; }

    /// <summary>Waves in a second.</summary>
    public float Pace { get; init; }

    public bool Rainbow { get; init; }

    /// <summary>How far the letter with this number stands above its line now, in parts of its size.</summary>
    public float LiftOf(int letter) => Wave == 0 ? 0 : Wave * MathF.Sin(MathF.Tau * Round(letter, Pace));

    /// <summary>The letter's colour in the rainbow that runs through the word.</summary>
    /// <param name="letter">Its number.</param>
    /// <param name="onLight">It has no outline and stands on a light ground, where yellow and green would fade.</param>
    public static Color RainbowOf(int letter, bool onLight)
    {
        var hue = Round(letter, ColourRounds);
        var colour = new Vector3(Part(hue), Part(hue + 2 / 3f), Part(hue + 1 / 3f));
        var bright = Vector3.Dot(colour, new Vector3(0.3f, 0.59f, 0.11f));
        return new Color(onLight ? colour * MathF.Min(1, MostBright / bright) : colour);
    }

    private static float Round(int letter, float pace)
    {
        var rounds = SHost.Current.Loop.Time * pace - letter * Lag;
        return (float)(rounds - Math.Floor(rounds));
    }

    /// <summary>Never quite dark: each letter stays readable on its outline.</summary>
    private static float Part(float hue) => 0.35f + 0.65f * Math.Clamp(MathF.Abs(hue % 1 * 6 - 3) - 1, 0, 1);
}
