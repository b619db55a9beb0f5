namespace Tern.Engine.Tests;

public class FramePaceTests
{
    /// <param name="held">Milliseconds from picture to picture to which the display holds the frames; 0 where it doesn't.</param>
    /// <param name="wished">What the game wishes.</param>
    /// <param name="told">What the display tells of itself.</param>
    /// <param name="least">Frames that a second must bring.</param>
    /// <param name="most">And may bring.</param>
    [Theory]
    [InlineData(1000 / 60.0, 60, 60, 60, 60)]
    [InlineData(1000 / 120.0, 60, 120, 120, 120)]
    [InlineData(1000 / 144.0, 60, 144, 144, 144)]
    [InlineData(1000 / 24.0, 60, 24, 24, 24)]
    [InlineData(1000 / 60.0, 30, 60, 30, 30)]
    [InlineData(0, 60, 60, 60, 67)]
    [InlineData(0, 60, 0, 60, 67)]
    [InlineData(0, 0, 60, 60, 67)]
    [InlineData(0, 60, 1, 60, 67)]
    [InlineData(0, 30, 60, 30, 34)]
    public void Frames_come_as_often_as_the_display_shows_them_or_the_game_wishes(double held, int wished, int told, int least, int most)
    {
        var pace = new FramePace();
        Assert.InRange(Count(pace, 1000, 10, held, wished, told) / 10, least - 1, most);
    }

    [Theory]
    [InlineData(3_600_000)]
    [InlineData(-3_600_000)]
    public void A_leap_of_the_clock_brings_neither_a_long_rest_nor_a_burst(double leap)
    {
        var pace = new FramePace();
        Count(pace, 5_000_000, 1, 0, 60, 60);
        Assert.InRange(Count(pace, 5_000_000 + leap, 1, 0, 60, 60), 60, 69);
    }

    private static int Count(FramePace pace, double from, int seconds, double held, int wished, int told)
    {
        const double Work = 2;
        var frames = 0;
        for (var now = from; now < from + seconds * 1000; frames++)
        {
            now += Work;
            // The picture waits for the display's next beat.
            if (held > 0) now = Math.Ceiling(now / held - 1e-6) * held;
            now += pace.Rest(TimeSpan.FromMilliseconds(now), wished, told);
        }
        return frames;
    }
}
