/*
 * Runs short games on a test host and checks when the pictures of a named group have their pixels.
 * Play builds a fresh host over the packed content, runs one game on it and disposes the host at
 * the end. Assets.Current is what the tests act on: they preload, release and ask again, and let
 * frames pass where loading needs time.
 */
using Quill.Common;
using Tern.Driver;
using Tern.Tests;

namespace Tern.Engine.Tests;

public sealed class AssetsTests
{
    [Fact]
    public void PixelsAskedForByAGameThatEndedComeToTheNext()
    {
        Play(static (test, _) =>
        {
            Assets.Current.Release("events");
            // The game ends right after this, with the picture asked for but not ready, so the
            // second game starts with that request still open.
            Assert.False(Assets.Current.Picture("icons/events/album").IsReady);
        });
        Play(static (test, _) =>
        {
            var picture = Assets.Current.Picture("icons/events/album");
            test.Run(() => Assets.Current.Preload("events"));
            Assert.True(picture.IsReady);
        });
    }

    [Fact]
    public void ReleasedPicturesDoNotComeBackLate() => Play(static (test, _) =>
    {
        Assets.Current.Release("people");
        var asked = Assets.Current.Preload("people");
        Assets.Current.Release("people");
        // The release must complete the pending preload, or whoever awaits it would wait on pixels
        // that are no longer wanted.
        Assert.True(asked.IsCompleted);
        test.Run(() => Assets.Current.Preload("events"));
        test.Frames(10);
        Assert.False(Assets.Current.HasPixels("people"));

        test.Run(() => Assets.Current.Preload("people"));
        Assert.True(Assets.Current.HasPixels("people"));
    });

    /// <summary>What comes first is smaller than what a large window is to have.</summary>
    [Fact]
    public void PicturesThatAreHalfThereCanBeHadAtOnce() => Play(static (test, _) =>
    {
        for (var frames = 0; frames < 40; frames++)
        {
            Assets.Current.Release("album");
            Assets.Current.Preload("album").Forget();
            for (var i = 0; i < frames; i++)
            {
                test.Frames(1);
                Thread.Yield();
            }
            Assets.Current.LoadNow("album");
            Assert.True(Assets.Current.HasPixels("album"));
            // The waits are 0, 1, 2, 3, 4, 13, 22 and 31 frames: close together at the start, then
            // nine apart to save time.
            if (frames > 3) frames += 8;
        }
    });

    [Fact]
    public void AMissingPictureIsSeenAndNamedOnce() => Play(static (test, _) =>
    {
        Assert.True(Assets.Current.Picture("cards/nothing").IsReady);
        Assets.Current.Picture("cards/nothing");
        // Assert.Single fails on a second error, so asking twice must log once.
        Assert.Contains("cards/nothing", Assert.Single(test.Log.Errors));
    });

    [Theory]
    [InlineData("ui/images/icons/icon_coin3.png", "icons/icons/icon_coin3")]
    [InlineData("ThemeCollect/Cards/t1/green/card_worldtrip_green_09.png", "album/ThemeCollect/Cards/t1/green/card_worldtrip_green_09")]
    public void KeysOfTheConfigurationLeadToTheArt(string key, string picture) => Play((_, _) =>
        Assert.Equal(picture, Assets.Current.Picture(key).Key));

    private static void Play(Action<TestHost, GameDriver> play)
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, driver => play(test, driver));
    }
}
