using Google.Protobuf;
using Harbor.Pbs;
using tern.Game;
using Tern.Pbs;

namespace Tern.Benchmarks;

/// <summary>A player at a server, who knows what to send next.</summary>
/// <param name="account">The number.</param>
/// <param name="key">Signs what they send.</param>
/// <param name="union">Theirs; 0 for none.</param>
/// <param name="version">Of the configuration. Whoever has another one gets the server's with each answer.</param>
internal sealed class Session(long account, string key, int union, string version)
{
    private int sent;

    public string Key => key;

    /// <summary>Begins a level, or wins the one that was begun.</summary>
    public (string Path, IMessage Request) Play()
    {
        var level = sent / 2 + 1;
        var code = new PbLevelCode { Id = level, ShowLv = level, SettleMultiple = 1, Guid = $"{account}-{level}" };
        return ++sent % 2 == 1 ? (SLevelCommands.Start.Path, new PbLevelStartRequest { CmdIndex = sent, LevelCode = code })
            : (SLevelCommands.Win.Path, new PbLevelWinRequest { CmdIndex = sent, LevelCode = code, LevelLog = new PbLevelLog { Stars = 2, Coins = 10 } });
    }

    /// <summary>Plays, and looks between levels at what others do.</summary>
    public (string Path, IMessage Request) PlayAndLook(int turn) => (turn % 10) switch
    {
        3 => (SRankingCommands.PlayerTop.Path, new PbPlayerStarRankingTopRequest { Limit = 100 }),
        5 => (SUnionCommands.Load.Path, new PbUnionLoadRequest { CmdIndex = int.MaxValue - turn, UnionId = union }),
        7 => (SUnionCommands.List.Path, new PbUnionListRequest()),
        9 => (SUnionCommands.Find.Path, new PbUnionFindRequest { Keywords = "union 1" }),
        _ => Play(),
    };

    public PbRequest Wrap(IMessage request, long now) =>
        new() { AccountId = account, ClientAt = now, ActionAt = now, PushAt = now, Content = request.ToByteString(), ConfigVersion = version };
}
