/*
 * Checks how level data travels from the server into local storage: which version stamp wins at
 * the start, how pages are asked for, and when a sync resumes or begins again. The constructor
 * puts a fake in place of the server call; it notes the skip value of each request in asked and
 * hands out the next entry of replies. A test therefore queues its pages first, runs Sync, and
 * then compares asked, the counters of the package and the stored files.
 */
using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

public sealed class LevelSyncTests : IDisposable
{
    private readonly ContentHost host = new();
    private readonly List<int> asked = [];
    private readonly Queue<PbLevelConfigSyncResponse?> replies = [];

    public LevelSyncTests() => SConfigServer.Current.SyncConfig = (_, skip, _) =>
    {
        asked.Add(skip);
        // A null entry is an answer without a page. An empty queue throws instead, so a test can
        // break a sync off by queuing too few pages.
        return Task.FromResult(replies.Count > 0 ? replies.Dequeue() : throw new InvalidOperationException("no more pages"));
    };

    private static SLevelVersionPackage Package => SLevelVersionPackage.Inst;

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData(3, 5, "cached")]
    [InlineData(5, 5, "packaged")]
    [InlineData(5, 0, "packaged")]
    [InlineData(0, 5, "cached")]
    public void Starts_with_the_newer_stamp(int packaged, int cached, string taken)
    {
        // Zero writes no file for that source. With 5 on both sides the packaged stamp is taken,
        // so the cached one has to be strictly newer to win.
        if (packaged > 0)
            host.Package(SLevelVersionPackage.SaveName, Stamp("packaged", packaged));
        if (cached > 0)
            ContentHost.Store(SLevelVersionPackage.SaveName, Stamp("cached", cached));
        host.Game.Run(Package.Load);
        Assert.Equal(taken, Package.Version.V);
    }

    [Fact]
    public void Fetches_page_by_page_and_raises_the_version_at_the_end()
    {
        host.Package("levels/1.dat", ContentHost.Level("same"));
        host.Package("levels/2.dat", ContentHost.Level("old"));
        replies.Enqueue(Page("v2", false, ("1", "same"), ("2", "new")));
        replies.Enqueue(null);
        replies.Enqueue(null);
        replies.Enqueue(Page("v2", false));
        replies.Enqueue(Page("v2", true, ("3", "first")));

        Sync();

        // Skip grows by 50 only when a page came: both nulls repeat 50, and the page after them
        // leads on to 100.
        Assert.Equal([0, 50, 50, 50, 100], asked);
        Assert.Equal((1, 1, 0, "v2"), (Package.NewLevelCount, Package.UpdateLevelCount, Package.RetryTimes, Package.Version.V));
        // Level 1 matches the packaged copy, so it gets no file in storage and counts neither as
        // new nor as updated.
        Assert.Equal((false, true, true), (Synced("1"), Synced("2"), Synced("3")));
        Assert.Equal("v2", PbLevelVersionPackage.Parser.ParseFrom(SStorage.Inst.LoadFile(SLevelVersionPackage.SaveName)).Version.V);
    }

    [Theory]
    [InlineData("s1", "v2", new[] { 50, 100 })]
    [InlineData("s1", "v3", new[] { 50, 0 })]
    [InlineData("s2", "v2", new[] { 0, 50 })]
    public void Goes_on_where_it_stopped_only_for_the_same_server_and_version(string server, string version, int[] then)
    {
        replies.Enqueue(Page("v2", false));
        // The third request, at 100, finds the queue empty and throws, which leaves this first
        // sync unfinished.
        replies.Enqueue(Page("v2", false));
        Sync();
        Assert.Equal([0, 50, 100], asked);

        asked.Clear();
        SServer.Inst.SelectServerUid = server;
        replies.Enqueue(Page(version, false));
        replies.Enqueue(Page(version, true));
        Sync();
        // Resuming starts at 50, not at the failed 100. If that reply carries v3, paging goes back
        // to 0; another server begins at 0 at once.
        Assert.Equal(then, asked);
    }

    [Fact]
    public void Leaves_levels_alone_when_the_server_has_nothing_newer()
    {
        Package.Setup(Stamp("v2", 2));
        replies.Enqueue(Page("v2", false, ("1", "new")));
        Sync();
        // The page is not marked completed, yet nothing more is asked, because its number 2 does
        // not exceed the 2 already held.
        Assert.Equal([0], asked);
        Assert.False(Synced("1"));
    }

    private void Sync()
    {
        Package.StartSync();
        host.Game.Run(() => Package.Syncing);
    }

    private static bool Synced(string number) => SStorage.Inst.FileExists($"levels/{number}.dat");

    private static PbLevelVersionPackage Stamp(string version, int number) => new() { Version = new PbVersion { V = version, Num = number } };

    private static PbLevelConfigSyncResponse Page(string version, bool completed, params (string Number, string Version)[] levels)
    {
        // The number is the digit after the letter, so "v2" gives 2; a version needs a single
        // digit in second place.
        var page = new PbLevelConfigSyncResponse { LevelVersionPackage = Stamp(version, version[1] - '0'), Completed = completed };
        foreach (var (number, v) in levels)
            page.Levels[number] = ContentHost.Level(v);
        return page;
    }
}
