using System.Text.Encodings.Web;
using System.Text.Json;

namespace tern.Game;

/// <summary>How the support service is spoken to: JSON, signed with a hash of a hash.</summary>
public static class SFeedbackWire
{
    private const int Timeout = 10;

    public static readonly JsonSerializerOptions Json = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, TypeInfoResolver = SFeedbackJson.Default };

    /// <summary>Both sides put the same prefix before the three values that a call is signed with.</summary>
    public static string Sign(string aPrefix, string aFirst, string aSecond, string aThird) =>
        SUtil.ToMD5(SUtil.ToMD5(aPrefix + aFirst + aSecond + aThird));

    /// <summary>The answer of a call, or none; what went wrong is in the log, but never what was answered: it may hold a key.</summary>
    internal static async Task<TReply?> Post<TReply>(ILog aLogger, string aWhat, string aUri, object aRequest, string aSign,
        CancellationToken aEnd) where TReply : SFeedbackResponse
    {
        var (code, text) = await SHttp.AsyncPostString(aUri, JsonSerializer.Serialize(aRequest, aRequest.GetType(), Json), null, Timeout, aSign).HeardUntil(aEnd);
        if (code != 200)
        {
            aLogger.ErrorFormat("{0} Failed. Code={1}.", aWhat, code);
            return null;
        }
        try
        {
            var reply = text == null ? null : JsonSerializer.Deserialize<TReply>(text, Json);
            if (reply == null) aLogger.ErrorFormat("{0} Error. resp is null.", aWhat);
            else if (reply.code != 0) aLogger.DebugFormat("{0} Error, code={1}, error={2}", aWhat, reply.code, reply.error);
            return reply?.code == 0 ? reply : null;
        }
        catch (JsonException error)
        {
            aLogger.DebugFormat("{0} Exception: Message={1}", aWhat, error.Message);
            return null;
        }
    }
}
