using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine.Ui;

namespace Tern.Tests;

public sealed class CardPackTests
{
    [Theory]
    [InlineData(2)]
    [InlineData(5)]
    [InlineData(6)]
    public void Cards_fly_out_of_the_torn_pack_and_come_to_rest_side_by_side(int cards)
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, driver =>
        {
            driver.Run(SUICtl.Inst.Init);
            var pack = SUIGoGainPacakge.CreateInstance()!;
            UiRoot.Current.Add(pack);
            pack.m_listCard.ItemCount = cards;
            var opening = pack.m_open.Play();
            driver.Pass(0.7);
            Assert.DoesNotContain(Cards(), static card => card.IsOnScreen);
            driver.Pass(0.25);
            Assert.True(Cards()[0].IsOnScreen);
            Assert.False(Cards()[^1].IsOnScreen);
            pack.m_open.Stop();
            driver.Frame();
            Assert.True(opening.IsCompleted);
            Assert.All(Cards(), static card => Assert.True(card.IsOnScreen));
            var line = Cards().Take(3).Select(static card => card.ScreenCenter).ToArray();
            Assert.Equal(540, line.Average(static place => place.X), 1f);
            Assert.All(line, place => Assert.Equal(line[0].Y, place.Y, 1f));

            UiNode[] Cards() => [.. Enumerable.Range(0, cards).Select(index => pack.m_listCard.ItemAt(index)!)];
        });
    }
}
