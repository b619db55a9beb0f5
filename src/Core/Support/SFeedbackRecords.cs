using System.Text.Json.Serialization;

namespace tern.Game;

// What the support service is asked and answers. The names are those of its wire.
#pragma warning disable IDE1006

/// <summary>One message of the conversation.</summary>
public sealed class SFeedbackMessage : IComparable<SFeedbackMessage>
{
    public const int FromPlayer = 0;
    public const int FromSupport = 1;

    /// <summary>The service counts them up.</summary>
    public int uid { get; set; }
    public int type { get; set; }
    public string text { get; set; } = "";
    public long timestamp { get; set; }

    /// <summary>Kept here until the service sends it back.</summary>
    public bool temp { get; set; }

    [JsonIgnore]
    public PbFeedbackMessage PbData => new() { Uid = uid, Type = type, Text = text, Timestamp = timestamp, Temp = temp };

    public static SFeedbackMessage Parse(PbFeedbackMessage aPbData) =>
        new() { uid = aPbData.Uid, type = aPbData.Type, text = aPbData.Text, timestamp = aPbData.Timestamp, temp = aPbData.Temp };

    public int CompareTo(SFeedbackMessage? aOther) =>
        aOther == null ? 1 : uid != aOther.uid ? uid.CompareTo(aOther.uid) : timestamp.CompareTo(aOther.timestamp);
}

/// <summary>The device on which the player writes.</summary>
public sealed record SFeedbackInfo(string language, string package_name, string os_version, string pkg_version, string content_version,
    string device_type, string device_detail_type);

public sealed record SFeedbackExtInfo;

public sealed record SFeedbackLoginRequest(string app_id, long timestamp, string client_uid, string user_uid, string server_id);

public sealed record SFeedbackSendRequest(string server_id, string user_id, string user_name, string text, string client_uid,
    SFeedbackInfo info, SFeedbackExtInfo ext_info);

public sealed record SFeedbackGetRequest(int begin_uid, int count, string server_id, string user_id, string client_uid);

/// <summary>Every reply: 0 is a success.</summary>
public class SFeedbackResponse
{
    public int code { get; set; }
    public string error { get; set; } = "";
}

public sealed class SFeedbackLoginResponse : SFeedbackResponse
{
    public string client_key { get; set; } = "";
    public string client_uid { get; set; } = "";
}

public sealed class SFeedbackSendResponse : SFeedbackResponse;

public sealed class SFeedbackGetResponse : SFeedbackResponse
{
    public List<SFeedbackMessage> data { get; set; } = [];
}

/// <summary>Knows the records beforehand: the game speaks to the service while it starts.</summary>
[JsonSerializable(typeof(SFeedbackLoginRequest))]
[JsonSerializable(typeof(SFeedbackSendRequest))]
[JsonSerializable(typeof(SFeedbackGetRequest))]
[JsonSerializable(typeof(SFeedbackLoginResponse))]
[JsonSerializable(typeof(SFeedbackSendResponse))]
[JsonSerializable(typeof(SFeedbackGetResponse))]
internal sealed partial class SFeedbackJson : JsonSerializerContext;
