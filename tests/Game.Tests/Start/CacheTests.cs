using tern.Game;
using Tern.Engine;

namespace Tern.Tests;

public sealed class CacheTests
{
    [Fact]
    public void The_start_loads_what_any_screen_may_show() => GamePlay.Run(static play =>
    {
        play.EnterHall();
        var cache = SCache.Inst;
        Assert.All(cache.RewardList.Select(cache.GetRewardIconPath).Concat(cache.ImageList), static path => Assert.True(Assets.Current.Picture(path).IsReady, path));
        Assert.Empty(play.Test.Log.Errors);

        Assert.Null(play.Test.Run(() => cache.LoadAsset<Picture>("")));
        Assert.Empty(play.Test.Log.Errors);
        Assert.Null(play.Test.Run(() => cache.LoadAsset<Picture>("ui/nothing")));
        Assert.Null(play.Test.Run(() => cache.LoadAsset<Picture>("ui/nothing")));
        Assert.Equal(2, play.Test.Log.Errors.Count(static line => line.Contains("Asset: Picture:ui/nothing not find.")));
    }, lv: 12);
}
