using Google.Protobuf;

namespace Tern.Pbs;

/// <summary>A reply that brings what others gave to the player in the meantime.</summary>
public interface ISyncReply : IMessage
{
    PbSyncPlayer SyncPlayer { get; set; }
}

/// <summary>A reply that also brings the state of what the server runs.</summary>
public interface IStateReply : ISyncReply
{
    PbGameData GameData { get; set; }
}

public sealed partial class PbLevelStartResponse : IStateReply;

public sealed partial class PbLevelRestartResponse : IStateReply;

public sealed partial class PbLevelWinResponse : IStateReply;

public sealed partial class PbLevelLossResponse : IStateReply;

public sealed partial class PbResumeResponse : IStateReply;

public sealed partial class PbUnionLoadResponse : ISyncReply;
