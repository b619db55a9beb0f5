using Quill.Common;
using tern.Game;

namespace Tern.Tests;

public sealed class PictureTests
{
    [Fact]
    public void Avatars_and_flags_that_do_not_exist_look_like_common_ones()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        test.Run(SServer.Inst.Init);
        (int Id, int Shown)[] avatars = [(-1, 1004), (5, 1005), (42, 1004), (1007, 1007), (123, 1004)];
        foreach (var (id, shown) in avatars) Assert.EndsWith($"avatar_{shown}", SViewCtl.GetHeadImageById(id));
        (int Id, int Shown)[] flags = [(0, 4001), (4001, 4001), (4002, 4002), (9999, 4001)];
        foreach (var (id, shown) in flags) Assert.EndsWith($"flag_{shown}", SViewCtl.GetUnionFlag(id));
        Assert.EndsWith("avatar_1004", SViewCtl.GetHeadImageByUid("nobody"));
    }
}
