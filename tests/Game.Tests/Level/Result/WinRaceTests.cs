using tern.Game;
using Tern.Engine.Ui;

namespace Tern.Tests;

public sealed class WinRaceTests
{
    [Fact]
    public void Who_leads_after_one_win_of_ten_has_most_of_the_way_before_them() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        var car = new UiImage();
        var lane = new SGameWinRacingItemView(SUIWinRacer.CreateInstance()!, car);
        float PlaceOf(int score)
        {
            lane.SetData(new SRacer("Mia", score, false), 1, 10);
            return car.X;
        }

        var (start, finish) = (PlaceOf(0), PlaceOf(10));
        Assert.Equal(start + (finish - start) / 10, PlaceOf(1), 0.01f);
        // A doubled win may lead past it.
        Assert.Equal(finish, PlaceOf(12));
    }, lv: 7);
}
