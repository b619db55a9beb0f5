using System.Globalization;
using System.Net;
using System.Security.Cryptography;
using Google.Protobuf;
using Harbor.Pbs;

namespace tern.Game;

/// <summary>
/// The one gateway to the game server: opens the signed session that ties this device to an account, and wraps every
/// request in its envelope.
/// </summary>
public sealed class HarborService : SSingleton<HarborService>
{
    public const int Succeeded = (int)ERCode.Sucessed;

    /// <summary>A good status without a body.</summary>
    public const int NoBody = -200;

    private const int Attempts = 99;
    private const int SdkBuild = 1;

    /// <summary>Carries the signature by the device's secret, beside the one that every request has.</summary>
    public const string DeviceSign = "device";

    private const EStoreType StoreType = EStoreType.GooglePlay;

    private CfgHarbor config = new();
    private PbSessionSave session = new();
    private string serverRid = "";

    // The disk has refused the session: its file tells of the one before, or of none.
    private bool isUnkept;

    public EStoreType Store => StoreType;

    /// <summary>0 while the device has no account at this server.</summary>
    public long AccountUid => session.AccountId;

    /// <summary>Handshakes in vain since the last good one.</summary>
    public int FailedAttempts { get; private set; }

    /// <summary>A handshake has succeeded; before that nothing is sent.</summary>
    public bool Inited { get; private set; }

    /// <summary>The server cannot store anything: what it was asked for waits until it can.</summary>
    public bool IsServerFull { get; private set; }

    public static long ClientAt => STime.NowAt();

    /// <summary>The code comes from the server, not from the way there.</summary>
    public static bool IsAnswer(int aCode) => aCode > 0 && (ERCode)aCode != ERCode.NotInited;

    public void SetConfig(CfgHarbor aCfg) => config = aCfg;

    public void SetTester(bool aIsTester) => config.isTester = aIsTester;

    public void SetContentVersion(int aContentVersion) => config.contentVersion = aContentVersion;

    /// <summary>
    /// Opens the session. Without an answer it tries again, ever more slowly, until there is one. A refusal changes nothing here: the
    /// caller knows what it means.
    /// </summary>
    /// <param name="aCfg">The server.</param>
    /// <param name="aContent">The request of the game within the handshake.</param>
    public async Task<PbInitResponse> Init(CfgHarbor aCfg, byte[] aContent)
    {
        config = aCfg;
        if (!isUnkept) session = SSessionFile.Load();
        // Without it the player still has their number, and is no newcomer.
        if (session.AccountId == 0) session.AccountId = SPlayer.Inst.AccountId;
        var reply = new PbInitResponse { Code = (int)ERCode.NotInited };
        var wait = 1000;
        for (var i = 0; i < Attempts; i++)
        {
            // Attempts without a network would only make the next ones rarer.
            await WaitUntil(static () => SNetwork.IsReachable);
            (reply, var opened) = await initRequest(session, aContent);
            if (opened != null) Adopt(opened, reply.ServerRid);
            if (Ends((ERCode)reply.Code)) break;
            FailedAttempts++;
            await Delay(wait);
            wait = (1 << (i / 10)) * 1000;
            logger.ErrorFormat("Init error: {0}, retry after {1} ms.", reply.Code, wait);
        }
        return reply;
    }

    /// <summary>
    /// Opens a session for another account beside the present one, in a single attempt. <see cref="Adopt"/> takes it over; until
    /// then nothing has changed here.
    /// </summary>
    public Task<(PbInitResponse Reply, PbSessionSave? Session)> Open(byte[] aContent) => initRequest(new PbSessionSave(), aContent);

    /// <summary>From here on this device belongs to that session.</summary>
    public void Adopt(PbSessionSave aSession, string aServerRid)
    {
        (session, serverRid) = (aSession, aServerRid);
        isUnkept = !SSessionFile.Save(session);
        Inited = true;
        FailedAttempts = 0;
    }

    /// <summary>Sends one request and hands back its reply, or an empty one whose code tells what went wrong.</summary>
    /// <param name="aUriKey">The path.</param>
    /// <param name="aContent">The request itself.</param>
    /// <param name="aActionAt">When the player acted, by the device's clock; 0 for now.</param>
    /// <param name="aTimeout">Seconds.</param>
    /// <param name="aVoucher">What the server gave for it when it did it before, and has forgotten since.</param>
    public async Task<PbResponse> SendRequest(string aUriKey, byte[] aContent, long aActionAt, int aTimeout, byte[]? aVoucher = null)
    {
        if (!Inited) return new PbResponse { Code = (int)ERCode.NotInited };
        // Without it nobody could prove at the next start whose account this is.
        if (isUnkept) isUnkept = !SSessionFile.Save(session);
        var now = ClientAt;
        var request = new PbRequest
        {
            AppId = config.appUid,
            AccountId = session.AccountId,
            RandId = NewRid(),
            AppVersion = SAppFacts.Version,
            AppBuild = config.appBuild,
            ContentVersion = config.contentVersion,
            PackageName = SAppFacts.Package,
            StoreType = (int)StoreType,
            SdkBuild = SdkBuild,
            AdjustUid = SDevice.AdjustUid,
            ClientAt = now,
            ActionAt = aActionAt > 0 ? aActionAt : now,
            PushAt = now,
            Content = ByteString.CopyFrom(aContent),
            ConfigVersion = config.configVersion,
            ConfigAt = config.configAt,
            IsTester = config.isTester,
            ServerRid = serverRid,
            Voucher = ByteString.CopyFrom(aVoucher ?? []),
        };
        var (code, body) = await Post(aUriKey, request.ToByteArray(), session.SignKey, aTimeout);
        return Read(PbResponse.Parser, code, body) ?? new PbResponse { Code = Failure(code, body) };
    }

    /// <summary>Leaves the account. Nothing is sent until the next handshake.</summary>
    public void Reset()
    {
        logger.Debug("Reset");
        SSessionFile.Delete();
        session = new PbSessionSave();
        Inited = isUnkept = false;
    }

    /// <summary>The server doesn't let this device in.</summary>
    public static bool IsRefusal(int aCode) => (ERCode)aCode is ERCode.ErrAuth or ERCode.ErrSign or ERCode.ErrSession;

    /// <summary>
    /// The account was deleted: a server says so only to its own device, and names it. Older ones don't, but the player knows when the
    /// day has come. Any other refusal may be over tomorrow.
    /// </summary>
    public bool HasEnded(PbInitResponse aReply) => (ERCode)aReply.Code == ERCode.ErrSession
        && session.AccountId > 0 && (aReply.AccountId == session.AccountId || SPlayer.Inst.IsDeleted);

    /// <summary>
    /// A restart opens a session of its own and builds every screen anew: no answer to what was asked before may reach them.
    /// </summary>
    private async Task<PostResult> Post(string path, byte[] data, string? key, int timeout, string? sign = null)
    {
        var result = await SHttp.AsyncPost(config.rootUrl + path, data, key, timeout, sign).HeardUntil(CancelSource.Token);
        if (result.code == -(int)HttpStatusCode.InsufficientStorage) IsServerFull = true;
        else if (result.code > 0) IsServerFull = false;
        return result;
    }

    private static bool Ends(ERCode code)
    {
        var word = code switch
        {
            ERCode.Sucessed => "",
            ERCode.ErrAuth or ERCode.ErrSign or ERCode.ErrSession => "Session error.",
            ERCode.HardUpdated => "Hard Updated",
            ERCode.SoftUpdated => "Soft Updated",
            ERCode.Restart => "Restart",
            _ => null,
        };
        if (word?.Length > 0) logger.Error(word);
        return word != null;
    }

    private async Task<(PbInitResponse Reply, PbSessionSave? Session)> initRequest(PbSessionSave from, byte[] context)
    {
        var request = new PbInitRequest
        {
            AppId = config.appUid,
            AccountId = from.AccountId,
            ClientRid = NewRid(),
            AppVersion = SAppFacts.Version,
            AppBuild = config.appBuild,
            ContentVersion = config.contentVersion,
            PackageName = SAppFacts.Package,
            StoreType = (int)StoreType,
            SdkBuild = SdkBuild,
            AdjustUid = SDevice.AdjustUid,
            ClientAt = ClientAt,
            Content = ByteString.CopyFrom(context),
            ConfigVersion = config.configVersion,
            ConfigAt = config.configAt,
            IsTester = config.isTester,
            LastDone = from.AccountId > 0 ? SCommandService.Inst.LastDone : 0,
            Passport = from.Passport,
        };
        var data = request.ToByteArray();
        var sign = SHash.GetHmacSha1(data, from.SignKey.Length > 0 ? from.SignKey : config.appSecret);
        var secret = from.Secret.Length > 0 ? from.Secret : from.SignKey;
        // Servers of before know only the one signature, and leave the other alone.
        var path = secret.Length > 0 ? $"{config.initApi}?{DeviceSign}={SHash.GetHmacSha1(data, secret)}" : config.initApi;
        var (code, body) = await Post(path, data, null, SSessionCommands.Login.Timeout, sign);
        if (Read(PbInitResponse.Parser, code, body) is not { } reply) return (new PbInitResponse { Code = Failure(code, body) }, null);
        if (reply.Code != Succeeded) return (reply, null);
        var key = MakeKey(request.ClientRid, reply.TokenRid, reply.OfDevice ? secret : config.appSecret);
        // A server that doesn't know the secret takes the key for it at the next login.
        return (reply, new PbSessionSave { AccountId = reply.AccountId, SignKey = key, Secret = reply.OfDevice ? secret : key, Passport = reply.Passport });
    }

    /// <summary>The key of a session, which both sides make from their random numbers.</summary>
    /// <param name="aClientRid">Of the game.</param>
    /// <param name="aTokenRid">Of the server.</param>
    /// <param name="aSecret">The device's. The first key is made with that of the application, which every player has.</param>
    public static string MakeKey(int aClientRid, int aTokenRid, string aSecret) =>
        SHash.GetHmacSha1(string.Create(CultureInfo.InvariantCulture, $"{aClientRid}_{aTokenRid}"), aSecret);

    private static T? Read<T>(MessageParser<T> parser, int code, byte[]? body) where T : class, IMessage<T>
    {
        if (code != 200 || body is not { Length: > 0 }) return null;
        try
        {
            return parser.ParseFrom(body);
        }
        catch (InvalidProtocolBufferException error)
        {
            logger.Error("The server's reply cannot be read.", error);
            return null;
        }
    }

    private static int Failure(int code, byte[]? body) => code != 200 ? code : body is { Length: > 0 } ? SHttp.ErrData : NoBody;

    // Half of a key is made of them: they must not be guessed.
    private static int NewRid() => RandomNumberGenerator.GetInt32(10000000, 99999999);
}
