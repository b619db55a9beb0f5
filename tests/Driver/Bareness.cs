using Tern.Engine.Ui;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Driver;

/// <summary>
/// Measures how much of what lies below all screens and windows can be seen: the hall or the board. From one screen to the
/// next that must not grow, for then a frame shows neither of them.
/// </summary>
/// <param name="driver">Plays the game.</param>
/// <param name="top">The highest of what lies below, by its name.</param>
public sealed class Bareness(GameDriver driver, string top)
{
    private readonly UiGraph light = new() { Touchable = false, Visible = false };

    /// <summary>As a part of the screen, from 0 to 1; what shines through a veil counts in part.</summary>
    public float Measure()
    {
        if (UiRoot.Current.Find(top) is not { Parent: { } screens } below) return 0;
        if (light.Parent != screens)
        {
            screens.Insert(screens.Children.ToList().IndexOf(below) + 1, light);
            light.Fill();
        }
        light.Visible = true;
        // Lit and dark, so that the colours of what lies above don't count.
        var seen = Sum(new Color(0, 255, 0), out var all) - Sum(Color.Black, out _);
        light.Visible = false;
        return seen / (255f * all);
    }

    private float Sum(Color colour, out int count)
    {
        light.Color = colour;
        var (pixels, sum) = (driver.Glimpse(), 0f);
        for (var i = 1; i < pixels.Length; i += 4) sum += pixels[i];
        count = pixels.Length / 4;
        return sum;
    }
}
