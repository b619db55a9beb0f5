using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace Quill.Common;

/// <param name="code">The HTTP status of a success; otherwise negative: the status that came, or what went wrong on the way.</param>
/// <param name="data">None on failure.</param>
public readonly record struct PostResult(int code, byte[]? data);

/// <param name="code">As in <see cref="PostResult"/>.</param>
/// <param name="text">None without a body.</param>
public readonly record struct PostStringResult(int code, string? text);

/// <summary>Posts whole bodies. What goes wrong on the way is a number, never an exception.</summary>
public static class SHttp
{
    /// <summary>Nobody was reached, or nobody answered in time.</summary>
    public const int ErrConnection = -2;

    /// <summary>What came was no HTTP.</summary>
    public const int ErrProtocol = -3;

    /// <summary>The body came, but it cannot be read.</summary>
    public const int ErrData = -4;

    /// <summary>The root of a server in the same process.</summary>
    public const string Inside = "http://embedded";

    private static readonly SPerHost<Line> Hosts = new(static _ => new Line());

    /// <summary>Carries requests to <see cref="Inside"/>. Without one nobody answers there.</summary>
    public static HttpMessageHandler? Carrier
    {
        set => Hosts.Current.Carrier = value == null ? null : Make(value);
    }

    public static bool HasCarrier => Hosts.Current.Carrier != null;

    /// <param name="aUri">Where to.</param>
    /// <param name="aData">The body; none for an empty one.</param>
    /// <param name="aSignKey">Signs the body, unless there is a signature already.</param>
    /// <param name="aTimeout">Seconds.</param>
    /// <param name="aSign">A signature made before.</param>
    public static async Task<PostResult> AsyncPost(string aUri, byte[]? aData, string? aSignKey, int aTimeout, string? aSign = null)
    {
        if (ClientFor(aUri) is not { } client) return new PostResult(ErrConnection, null);
        if (aSign == null && aData != null && aSignKey != null) aSign = SHash.GetHmacSha1(aData, aSignKey);
        if (aSign != null) aUri += (aUri.Contains('?') ? "&sign=" : "?sign=") + aSign;
        using var request = new HttpRequestMessage(HttpMethod.Post, aUri);
        if (aData != null)
        {
            request.Content = new ByteArrayContent(aData);
            request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        }
        // The device's clock: the network doesn't stand still while the game does.
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(aTimeout), SHost.Current.Clock);
        try
        {
            using var response = await client.SendAsync(request, limit.Token);
            if (!response.IsSuccessStatusCode) return new PostResult(-(int)response.StatusCode, null);
            return new PostResult((int)response.StatusCode, await response.Content.ReadAsByteArrayAsync(limit.Token));
        }
        catch (OperationCanceledException)
        {
            return new PostResult(ErrConnection, null);
        }
        catch (HttpRequestException error)
        {
            return new PostResult(error.HttpRequestError == HttpRequestError.InvalidResponse ? ErrProtocol : ErrConnection, null);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            return new PostResult(ErrData, null);
        }
    }

    public static async Task<PostStringResult> AsyncPostString(string aUri, string? aData, string? aSignKey, int aTimeout, string? aSign = null)
    {
        var body = aData == null ? null : Encoding.UTF8.GetBytes(aData);
        var (code, data) = await AsyncPost(aUri, body, aSignKey, aTimeout, aSign);
        return new PostStringResult(code, data is { Length: > 0 } ? Encoding.UTF8.GetString(data) : null);
    }

    internal static HttpClient? ClientFor(string uri) => Hosts.Current.ClientFor(uri);

    /// <summary>A client whose waits end by the time-out of each request.</summary>
    private static HttpClient Make(HttpMessageHandler handler) => new(handler) { Timeout = Timeout.InfiniteTimeSpan };

    private sealed class Line
    {
        private HttpClient? network;

        public HttpClient? Carrier { get; set; }

        public HttpClient? ClientFor(string uri) => uri.StartsWith(Inside + "/", StringComparison.Ordinal) ? Carrier
            : network ??= Make(new SocketsHttpHandler { AutomaticDecompression = DecompressionMethods.GZip | DecompressionMethods.Deflate });
    }
}
