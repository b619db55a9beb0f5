using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using SQLite;

namespace tern.Game;

/// <summary>One analytics event with its parameters, which keep their order.</summary>
[Table("logs")]
public sealed class SLog : IComparable<SLog>
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SLogService));

    // A server keeps no event of more than 4000 bytes.
    private const int LongestText = 1000;

    [PrimaryKey]
    public string Uid { get; set; } = "";

    [MaxLength(255)]
    public string Name { get; set; } = "";

    /// <summary>By the device's clock.</summary>
    public long ActionAt { get; set; }

    /// <summary>0 until a login has told it.</summary>
    public long AccountId { get; set; }

    /// <summary>When this run began to count, by the server's clock.</summary>
    public long IndexAt { get; set; }

    /// <summary>From 1 for the first event of a run.</summary>
    public long Index { get; set; }

    /// <summary>The parameters as they are stored.</summary>
    public string Params
    {
        get => new JsonObject { ["keys"] = List(Parameters.Keys), ["values"] = List(Parameters.Values) }.ToJsonString();
        set => Parameters = value.Length == 0 ? new() : JsonSerializer.Deserialize<SSerializableDictionary<string, string>>(value) ?? new();
    }

    [Ignore]
    public SSerializableDictionary<string, string> Parameters { get; private set; } = new();

    /// <summary>Flags are written as "1" and "0", numbers in full and with a point. Of a long text, as a trace, the beginning tells most.</summary>
    public SLog AddParameter(string aKey, object? aValue)
    {
        var text = aValue is bool flag ? flag ? "1" : "0" : Convert.ToString(aValue, CultureInfo.InvariantCulture) ?? "";
        Parameters[aKey] = text.Length > LongestText ? text[..LongestText] : text;
        return this;
    }

    public SLog AddParameters(IEnumerable<KeyValuePair<string, string>> aParameters)
    {
        foreach (var (key, value) in aParameters) AddParameter(key, value);
        return this;
    }

    public SLog AddPlayerInfo(SPlayer aPlayer) => AddParameter("lv", aPlayer.Lv).AddParameter("winLv", aPlayer.WinLv)
        .AddParameter("extendLv", aPlayer.ExtendLv).AddParameter("loopLv", aPlayer.LoopLv);

    public PbLog ToPbData() => new() { Uid = Uid, Name = Name, ActionAt = ActionAt, AccountId = AccountId, Parameters = { Parameters } };

    private static JsonArray List(IEnumerable<string> texts) => [.. texts.Select(static text => JsonValue.Create(text))];

    /// <summary>True when it is stored, and so outlives this run.</summary>
    public bool Commit() => SLogService.Inst.AddLog(this);

    /// <summary>An event of the road from the start to the first level; a server can switch these off.</summary>
    public void CommitLauncher()
    {
        AddParameter("type", "launcher");
        if (SServerConfig.Inst.EnableLauncherLog)
        {
            Commit();
            logger.DebugFormat("Add Launcher Log: {0}", Name);
        }
        if (SServerConfig.Inst.EnableLauncherFirebaseLog)
            SFirebase.Inst.LogEvent(Name, [.. Parameters.Select(static pair => (pair.Key, (object)pair.Value))]);
    }

    public int CompareTo(SLog? other) => ActionAt.CompareTo(other?.ActionAt ?? 0);
}

/// <summary>Events of the road to the first level, by their name and typed values.</summary>
public static class SLogHelper
{
    public static void LogLauncher(string aName, IReadOnlyDictionary<string, object>? aArgs)
    {
        if (SServerConfig.Inst.EnableLauncherLog)
        {
            var log = SLogService.CreateLog(aName);
            foreach (var (key, value) in aArgs ?? new Dictionary<string, object>()) log.AddParameter(key, value);
            log.Commit();
        }
        if (SServerConfig.Inst.EnableLauncherFirebaseLog)
            SFirebase.Inst.LogEvent(aName, [.. (aArgs ?? new Dictionary<string, object>()).Select(static pair => (pair.Key, Plain(pair.Value)))]);
    }

    private static object Plain(object value) => value switch
    {
        int or long => Convert.ToInt64(value, CultureInfo.InvariantCulture),
        float or double => Convert.ToDouble(value, CultureInfo.InvariantCulture),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };
}
