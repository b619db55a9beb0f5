/*
 * Runs the download manager against Site, a message handler that answers in place of the network,
 * and checks what ends up in storage. A test sets Site.Answer, adds files to the manager and runs
 * Start or Retry, which both return the number of failed downloads.
 */
using System.Net;
using Quill.Common;
using Tern.Tests;

namespace Tern.Kit.Tests;

public sealed class DownloadTests : IDisposable
{
    private readonly TestHost host = new();
    private readonly Site site = new();

    /// <summary>
    /// xUnit creates the class anew for each test, so each one gets its own host, handler and
    /// storage folder setting.
    /// </summary>
    public DownloadTests()
    {
        SHttp.Carrier = site;
        SStorage.Inst.SetFolder("s1");
    }

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The second value is the number of bytes that need not be sent again: the 3 already saved if
    /// the server knows ranges, else none.
    /// </summary>
    [Theory]
    [InlineData(true, 3)]
    [InlineData(false, 0)]
    public void A_large_download_goes_on_where_it_was_cut_off_if_the_server_can(bool knowsRanges, int saved)
    {
        var file = new byte[SDownloader.MIN_BREAKPOINT_SIZE];
        new Random(1).NextBytes(file);
        // Leaves the first 3 bytes as the remains of a download that broke off.
        SStorage.Inst.SaveFile("big.tmp", file[..3]);
        var sent = 0L;
        site.Answer = request =>
        {
            var from = knowsRanges ? (int)(request.Headers.Range?.Ranges.Single().From ?? 0) : 0;
            var content = new ByteArrayContent(request.Method == HttpMethod.Head ? [] : file[from..]);
            // A HEAD request is told the full length without a body and does not count as sent.
            if (request.Method == HttpMethod.Head) content.Headers.ContentLength = file.Length;
            else sent += file.Length - from;
            return new HttpResponseMessage(from > 0 ? HttpStatusCode.PartialContent : HttpStatusCode.OK) { Content = content };
        };
        var downloads = new SDownloadMgr();
        Assert.True(downloads.Add(SHttp.Inside + "/big", "big", file.Length, false, true));
        Assert.Equal(0, host.Run(downloads.Start));
        Assert.Equal(file, SStorage.Inst.LoadFile("big"));
        Assert.Equal((file.Length - saved, 1, (long)file.Length), (sent, downloads.FinishCount, downloads.FinishSize));
        // The name is not taken on a second time, not even with another size.
        Assert.False(downloads.Add(SHttp.Inside + "/big", "big", 1, false, true));
    }

    /// <summary>
    /// A 404 counts as one failure and leaves no file behind. Retry then loads the same entry
    /// without a new Add. A name that climbs out of the storage folder is refused at Add, before
    /// any request.
    /// </summary>
    [Fact]
    public void A_failed_download_can_be_tried_again_and_none_leaves_its_folder()
    {
        site.Answer = _ => new HttpResponseMessage(HttpStatusCode.NotFound);
        var downloads = new SDownloadMgr();
        downloads.Add(SHttp.Inside + "/a", "a", 5, false, false);
        Assert.Equal(1, host.Run(downloads.Start));
        Assert.False(SStorage.Inst.FileExists("a"));
        site.Answer = _ => new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent("hello") };
        Assert.Equal(0, host.Run(downloads.Retry));
        Assert.Equal("hello", SStorage.Inst.LoadString("a"));
        Assert.Throws<ArgumentException>(() => downloads.Add(SHttp.Inside + "/a", "../../a", 5, true, false));
    }

    /// <summary>
    /// Replies at once with whatever Answer makes of the request, and with 404 as long as a test
    /// has set nothing.
    /// </summary>
    private sealed class Site : HttpMessageHandler
    {
        public Func<HttpRequestMessage, HttpResponseMessage> Answer { get; set; } = static _ => new HttpResponseMessage(HttpStatusCode.NotFound);

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) => Task.FromResult(Answer(request));
    }
}
