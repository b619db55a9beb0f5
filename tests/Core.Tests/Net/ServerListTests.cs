using tern.Game;
using Tern.Tests;

namespace Tern.Core.Tests;

public sealed class ServerListTests
{
    [Fact]
    public void An_invitation_in_place_of_the_own_list_leads_to_the_shared_world_and_costs_nothing()
    {
        using var test = new TestHost();
        new SServerList { Use = "s101", Servers = new() { ["s101"] = new() { Root = "http://there", AppSecret = "theirs" } } }.Save(test.Folder);
        Assert.Equal(("s101", "theirs"), (SServer.Inst.SelectServerUid, SServer.Inst.SelectServer.AppSecret));
        // The game's own world opens with it at each start.
        var own = SServer.Servers[SServer.Official];
        Assert.True(own.IsInside && own.AppSecret.Length > 0);
        using var later = new TestHost(data: test.Folder);
        Assert.Equal(("s101", own.AppSecret), (SServer.Inst.SelectServerUid, SServer.Servers[SServer.Official].AppSecret));
    }
}
