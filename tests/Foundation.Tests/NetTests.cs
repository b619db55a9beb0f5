/*
 * Checks digests, signed addresses and error codes of the HTTP layer without a network. The
 * constructor puts a Site in place as SHttp.Carrier, and the requests end there: it notes the
 * address and answers with the body it got, or with what the test has set. xUnit makes a new
 * instance for each case, so a host, a Site and its list of addresses serve one case only.
 */
using System.Net;
using Quill.Common;
using Tern.Tests;

namespace Tern.Foundation.Tests;

public sealed class NetTests : IDisposable
{
    private readonly TestHost host = new();
    private readonly Site site = new();

    public NetTests()
    {
        // Set after the field initializers have made the host.
        SHttp.Carrier = site;
        SStorage.Inst.SetFolder("s1");
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void Digests_are_those_that_servers_expect()
    {
        Assert.Equal("561b31f8a16f91f10e53818f68fb3a88501eb6dc", SHash.GetHmacSha1("12345678_42", "0123456789abcdef"));
        var handshake = Convert.FromHexString("080118cec2f1052206312e362e31343a047465726e400248015202643158e08da7d906620a18e08da7d906200128016a05312e302e307880fba6d906");
        Assert.Equal("e1605abe328df19d6e61d94990f0aa1b5101a58b", SHash.GetHmacSha1(handshake, "0123456789abcdef"));
        Assert.Equal(SHash.Md5StrLower("tern", 1), SHash.Md5String("tern", 1));
        Assert.NotEqual(SHash.Md5StrLower("tern", 2), SHash.Md5String("tern", 2));
        // With 0 no digest is made, and the two differ in letter case: the first gives the text
        // back as it is, the second in lower case.
        Assert.Equal(("TERN", "tern"), (SHash.Md5StrLower("TERN", 0), SHash.Md5String("TERN", 0)));
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", SHash.Md5("abc"u8.ToArray(), 1));
    }

    [Theory]
    [InlineData("/a", null, "key", "/a?sign=")]
    [InlineData("/a?b=1", null, "", "/a?b=1&sign=")]
    [InlineData("/a", "mine", "key", "/a?sign=mine")]
    [InlineData("/a", null, null, "/a")]
    public void A_signature_travels_in_the_address(string path, string? sign, string? key, string expected)
    {
        var (code, text) = host.Run(() => SHttp.AsyncPostString(SHttp.Inside + path, "hello", key, 5, sign));
        Assert.Equal((200, "hello"), (code, text));
        // Only the start is compared, since a computed signature follows "sign=". A ready
        // signature wins over the key, an empty key still signs, and a query already there makes
        // the joint an ampersand.
        Assert.StartsWith(expected, site.Asked.Single(), StringComparison.Ordinal);
    }

    [Fact]
    public void Whatever_goes_wrong_is_a_number()
    {
        site.Answer = _ => new HttpResponseMessage(HttpStatusCode.InternalServerError);
        // A bad HTTP status comes back negated, 500 as -500. An exception on the way and a missing
        // carrier both give -2.
        Assert.Equal(-500, host.Run(() => SHttp.AsyncPost(SHttp.Inside + "/a", [1], null, 5)).code);
        site.Answer = _ => throw new HttpRequestException();
        Assert.Equal(-2, host.Run(() => SHttp.AsyncPost(SHttp.Inside + "/a", [1], null, 5)).code);
        SHttp.Carrier = null;
        Assert.Equal(-2, host.Run(() => SHttp.AsyncPost(SHttp.Inside + "/a", [1], null, 5)).code);
    }

    /// <summary>Sends back what it gets, unless a test says otherwise.</summary>
    private sealed class Site : HttpMessageHandler
    {
        public List<string> Asked { get; } = [];

        /// <summary>
        /// Reads the body synchronously, and needs a request that has one.
        /// </summary>
        public Func<HttpRequestMessage, HttpResponseMessage> Answer { get; set; } = static request =>
            new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(request.Content!.ReadAsByteArrayAsync().GetAwaiter().GetResult()) };

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // Noted before the answer is made, so a request whose answer throws is listed too.
            Asked.Add(request.RequestUri!.PathAndQuery);
            return Task.FromResult(Answer(request));
        }
    }
}
