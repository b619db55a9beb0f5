using Google.Protobuf;
using Harbor.Pbs;

namespace tern.Game;

// What replies bring, and the callers who wait for them.
public sealed partial class SCommandService
{
    private const double Patience = 10;

    /// <summary>For what counts at once: nobody stands there until its reply comes.</summary>
    private const double Endless = double.PositiveInfinity;

    /// <summary>Above it are the refusals of the game's rules.</summary>
    private const int LastOfTransport = 1000;

    private readonly Dictionary<long, Wait> waits = [];

    /// <summary>The server wants another version of the game, or a restart. Commands stay until the next start.</summary>
    public event Action<ERCode>? UpdateAsked;

    /// <summary>A caller has waited long enough and lets go of the screen; the command itself goes on.</summary>
    public event Action? WaitedLong;

    /// <summary>Stores a command and waits for what becomes of it. None when it is refused or cannot be stored.</summary>
    /// <param name="aRow">The command.</param>
    /// <param name="aRequest">Gets its number.</param>
    /// <param name="aPatience">Seconds until the player hears that it takes longer.</param>
    private async Task<CmdResponseMessage<TReply>?> Ask<TRequest, TReply>(SCommandRow<TRequest, TReply> aRow, TRequest aRequest, double aPatience = Patience)
        where TRequest : class, IMessage<TRequest>, new() where TReply : class, IMessage<TReply>, new()
    {
        if (!Do(aRow, aRequest)) return null;
        var index = (long)aRequest.Descriptor.FindFieldByNumber(1).Accessor.GetValue(aRequest);
        var command = new SCommand(index, aRow.Path, aRequest.ToByteArray());
        return await WaitCmdResponse<TReply>(command, aPatience);
    }

    /// <summary>Sends a request at once. None when it doesn't arrive, or is refused.</summary>
    private async Task<TReply?> Load<TRequest, TReply>(SCommandRow<TRequest, TReply> aRow, TRequest aRequest)
        where TRequest : class, IMessage<TRequest>, new() where TReply : class, IMessage<TReply>, new()
    {
        var asked = SPlayer.Inst.CmdIndex;
        var reply = await SendCommand(aRow.Path, aRequest.ToByteArray(), aRow.Timeout);
        if (reply.Code != HarborService.Succeeded)
        {
            logger.DebugFormat("Load Error: {0}, Code={1}, Msg={2}", aRow.Path, reply.Code, reply.ErrMsg);
            return null;
        }
        logger.DebugFormat("Load Success: {0}", aRow.Path);
        var message = CmdResponseMessage<TReply>.Parser.ParseFrom(reply.Content);
        if (SServerState.CanTake(aRow.Path, asked)) aRow.Take(SPlayer.Inst, aRequest.ToByteString(), message);
        return message;
    }

    /// <summary>Sends a request that is not stored, whatever the state of the queue.</summary>
    public async Task<PbResponse> SendCommand(string aCmd, byte[] aData, int aTimeout)
    {
        var reply = await HarborService.Inst.SendRequest(aCmd, aData, 0, aTimeout);
        OnResponse(reply);
        return reply;
    }

    /// <summary>Takes what every reply may carry: a newer configuration, and the wish for an update.</summary>
    public void OnResponse(PbResponse? aPbResponse)
    {
        if (aPbResponse == null) return;
        SServerState.TakeConfigs(aPbResponse.Common);
        OnUpdateAsked((ERCode)aPbResponse.Code);
    }

    /// <summary>Stops sending when the code asks for an update; all others change nothing.</summary>
    public void OnUpdateAsked(ERCode code)
    {
        if (code is not (ERCode.HardUpdated or ERCode.SoftUpdated or ERCode.Restart)) return;
        logger.Debug(code switch { ERCode.HardUpdated => "Hard Updated", ERCode.SoftUpdated => "Soft Updated", _ => "Restart" });
        offlineMode = true;
        UpdateAsked?.Invoke(code);
    }

    internal static bool IsDelivered(int code) => code == HarborService.Succeeded
        || (ECode)code is ECode.AppleAppStoreOrderShipped or ECode.GooglePlayOrderShipped or ECode.FakeOrderShipped;

    /// <summary>
    /// The command is done: it leaves the queue in the same step in which its reply changes the player. False when it could
    /// not leave.
    /// </summary>
    private bool OnCmdPush(SCommand command, PbResponse reply)
    {
        // What was delivered before a login that brought everything is among the player's goods already.
        var counts = reply.Code == HarborService.Succeeded || (IsDelivered(reply.Code) && !SServerState.IsWhole);
        var (row, removed) = (RowOf(command), false);
        var isAgreed = row != null && (row.WithReply ? counts : reply.Code == HarborService.Succeeded);
        if (row?.Way == ECommandWay.Awaited || reply.Code > LastOfTransport) InOneStep(Decide);
        else Decide();
        if (waits.Remove(command.Id, out var wait)) wait.Reply = reply;
        return removed;

        void Decide()
        {
            removed = Leave(command, reply);
            if (isAgreed) TryTake(row!, command, reply);
            else if (reply.Code > LastOfTransport) row?.TakeBack(SPlayer.Inst, ByteString.CopyFrom(command.Args));
        }
    }

    private static void TryTake(SCommandRow row, SCommand command, PbResponse reply)
    {
        try
        {
            Take(row, ByteString.CopyFrom(command.Args), reply.Content);
        }
        catch (Exception error)
        {
            // The server has it; the next login brings what is missing here. The queue goes on.
            SPlayer.Inst.ServerKnowsMore = true;
            logger.Error($"The reply to {command.Cmd} could not be used.", error);
        }
    }

    private static void Take(SCommandRow row, ByteString request, ByteString content)
    {
        var player = SPlayer.Inst;
        if (row.WithReply) row.Apply(player, request);
        if (row.NewReply() is not { } reply) return;
        reply.MergeFrom(content);
        if (reply is IStateReply state) SServerState.SetupGameData(state.GameData);
        if (reply is ISyncReply sync) SServerState.SyncPlayerData(sync.SyncPlayer);
        row.Take(player, request, reply);
    }

    /// <summary>Nothing more will be sent in this run.</summary>
    private void EndWaits(PbResponse reply)
    {
        foreach (var wait in waits.Values) wait.Reply = reply;
        waits.Clear();
    }

    private async Task<CmdResponseMessage<T>> WaitCmdResponse<T>(SCommand command, double patience) where T : class, IMessage<T>, new()
    {
        var wait = waits[command.Id] = new Wait();
        var end = SHost.Current.Loop.Time + patience;
        await STask.WaitUntil(() => wait.Reply != null || SHost.Current.Loop.Time >= end);
        // One that the next start will send again is not refused.
        if (wait.Reply is { } reply)
            return new CmdResponseMessage<T>(command, reply) { IsPending = reply.Code != HarborService.Succeeded && !IsDropped(reply.Code) };
        waits.Remove(command.Id);
        WaitedLong?.Invoke();
        return new CmdResponseMessage<T>(command, new PbResponse { Code = SHttp.ErrConnection }) { IsPending = true };
    }

    private sealed class Wait
    {
        public PbResponse? Reply;
    }
}
