using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;

namespace Tern.Tests;

public sealed class PictureTests
{
    [Fact]
    public void Portraits_and_badges_that_do_not_exist_look_like_common_ones()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, static driver =>
        {
            driver.Run(SServer.Inst.Init);
            var image = new UiImage();
            (int Id, string? Uid, int Shown)[] portraits = [(-1, null, 1004), (-1, "nobody", 1004), (5, "a5", 1005), (42, "a42", 1004), (1007, "a1007", 1007), (123, "a123", 1004)];
            foreach (var (id, uid, shown) in portraits)
            {
                SViewCtl.LoadHeadImageById(image, id);
                Assert.Equal($"ui/images/avatars/avatar_{shown}.png", image.Picture);
                SViewCtl.LoadHeadImageByUid(image, uid);
                Assert.Equal($"ui/images/avatars/avatar_{shown}.png", image.Picture);
                Assert.Equal($"ui://Base/avatar_{shown}", SViewCtl.GetHeadImageByUid(uid));
                Assert.Same(SViewCtl.LoadImage(image.Picture!), Assets.Current.Picture(SViewCtl.GetHeadImageByUid(uid)));
            }
            (int Id, int Shown)[] flags = [(0, 4001), (4001, 4001), (4002, 4002), (9999, 4001)];
            foreach (var (id, shown) in flags) Assert.Equal($"icons/flags/flag_{shown}", SViewCtl.GetUnionFlagSprite(id).Key);
        });
        Assert.Empty(test.Log.Errors);
    }
}
