using Google.Protobuf;
using Harbor.Pbs;

namespace tern.Game;

public enum ELoginResult
{
    None = 0,

    /// <summary>The device's first login has made an account.</summary>
    Newer = 1,
    Connected = 2,

    /// <summary>The server knows this device under another account than the local one.</summary>
    Switch = 3,
    HardUpdate = 4,
    SoftUpdate = 5,
    Restart = 6,
}

/// <summary>
/// The login of one start. Nobody waits for it longer than ten seconds: an answer in that time sets the player up, a later
/// one connects the game that runs already on what the device knows.
/// </summary>
public sealed class SLoginResult
{
    private const double Window = 10;
    private const int AttemptsWaitedFor = 2;
    private const int LongestRetry = 59;

    private static readonly ILog logger = LogManager.GetLogger(typeof(SLoginResult));

    private int retryTimes;

    public ELoginResult Result { get; private set; }

    /// <summary>What the server knows of the player.</summary>
    public PbGameData GameData { get; private set; } = new();

    public bool Completed { get; private set; }

    /// <summary>The start still waits for an answer.</summary>
    public bool Waitting { get; private set; } = true;

    /// <summary>A good answer has been taken.</summary>
    public bool Finished { get; private set; }

    /// <summary>
    /// The server doesn't know this device: it may be another world, or have come back from too old a copy. The player plays on from
    /// the own files, and the game asks again, until one of them gives in.
    /// </summary>
    public bool IsStranger { get; private set; }

    /// <summary>The server's account has taken the place of the local one while the game ran: it must start anew.</summary>
    public bool Switched => Completed && Result == ELoginResult.Switch && !Finished;

    private static SCommandService Commands => SCommandService.Inst;

    /// <summary>Logs in, and goes on trying where the server doesn't know this device.</summary>
    public async Task Login()
    {
        logger.Debug($"Login..., Server Id={SServer.Inst.SelectServerUid}, Root={SServer.Inst.SelectServer.Root}");
        Commands.Renew = Renew;
        while (true)
        {
            var (reply, content) = await Enter();
            SServerState.TakeConfigs(reply.Common);
            if (reply.Code == HarborService.Succeeded)
            {
                if (content != null)
                {
                    OnSuccess(reply, content);
                    return;
                }
                // As good as no answer.
                await STask.Delay(RetrySeconds() * 1000);
                continue;
            }
            logger.Error($"Connect Failed, Code: {reply.Code}, ErrMsg: {reply.ErrMsg}");
            if (retryTimes == 0)
            {
                SLogService.CreateLog("loginFailed").AddParameter("code", reply.Code).AddParameter("errMsg", reply.ErrMsg)
                    .AddParameter("localAccountId", SPlayer.Inst.AccountId).CommitLauncher();
            }
            switch ((ERCode)reply.Code)
            {
                case ERCode.HardUpdated:
                    Complete(ELoginResult.HardUpdate);
                    return;
                case ERCode.SoftUpdated:
                    Complete(ELoginResult.SoftUpdate);
                    return;
                case ERCode.Restart:
                    Complete(ELoginResult.Restart);
                    return;
            }
            if (!HarborService.IsRefusal(reply.Code)) return;
            if (!HarborService.Inst.HasEnded(reply))
            {
                await StayAway();
                continue;
            }
            if (!Waitting)
            {
                // The game runs already, and must start anew.
                Complete(ELoginResult.Switch);
                return;
            }
            BeginAnew();
        }
    }

    /// <summary>This device forgets its player, of whom a copy stays. The next login makes another.</summary>
    public static void BeginAnew()
    {
        SPlayer.Reset();
        HarborService.Inst.Reset();
    }

    /// <summary>The same, when it is the player's own wish: false where the disk takes no copy, and nothing has changed.</summary>
    public static bool TryBeginAnew()
    {
        if (!SPlayer.Leave()) return false;
        HarborService.Inst.Reset();
        return true;
    }

    /// <summary>
    /// Ends with the login, or when it has taken too long to wait for. Without a network, or a server that answers, nobody
    /// waits.
    /// </summary>
    public async Task WaitForLogin()
    {
        var end = SHost.Current.Loop.Time + Window;
        await STask.WaitUntil(() => Completed || IsStranger || !SNetwork.IsReachable || HarborService.Inst.FailedAttempts >= AttemptsWaitedFor || SHost.Current.Loop.Time >= end);
        if (Completed) logger.Debug("Login Completed, Stop Waitting.");
        Waitting = false;
    }

    /// <summary>Puts the server's account in the place of the local one. The game starts anew afterwards.</summary>
    public void Switch()
    {
        logger.DebugFormat("Switch Player, localUid={0}, remoteUid={1}, Ready for Restart", SPlayer.Inst.AccountId, GameData.Player?.AccountId);
        if (GameData.Player == null)
        {
            BeginAnew();
            return;
        }
        SPlayer.Reset();
        SServerState.TakeAll(GameData);
    }

    /// <summary>A purchase whose result nobody waits for.</summary>
    public static void PurchaseResultCallback(PurchaseResult aResult) => SPurchaseFlow.Inst.TakeResult(aResult).Forget();

    /// <summary>Asks ever more rarely whether the server knows this device after all.</summary>
    private async Task StayAway()
    {
        IsStranger = true;
        var seconds = RetrySeconds();
        logger.Error($"The server doesn't know this player. Retry({retryTimes}) after {seconds} seconds.");
        await STask.Delay(seconds * 1000);
    }

    private int RetrySeconds() => Math.Min(++retryTimes / 2, LongestRetry) + 1;

    /// <summary>Opens the session, and asks for the player when the server has everything that it had once.</summary>
    private async Task<(PbInitResponse Reply, PbLoginResponse? Content)> Enter()
    {
        var reply = await Handshake();
        if (reply.Code != HarborService.Succeeded || Read(reply) is not { } content) return (reply, null);
        var known = content.GameData.Player.CmdIndex;
        var sent = await Commands.CatchUp(known, Waitting && known > SPlayer.Inst.CmdIndex);
        if (sent > 0) reply = await Handshake();
        return (reply, sent == null || reply.Code != HarborService.Succeeded ? null : sent == 0 ? content : Read(reply));
    }

    private static Task<PbInitResponse> Handshake()
    {
        var player = SPlayer.Inst;
        var request = new PbLoginRequest
        {
            LocalRegAt = player.LocalRegAt,
            GameConfigVersion = SGameConfig.Inst.Version.Num,
            DefaultLevelVersion = SDefaultLevelVersionPackage.Inst.Version.Num,
            LocalGroup = player.GroupConfirmed ? player.Group : "",
        };
        return HarborService.Inst.Init(SServer.Inst.SelectServerConfig, request.ToByteArray());
    }

    internal static PbLoginResponse? Read(PbInitResponse reply)
    {
        try
        {
            var content = PbLoginResponse.Parser.ParseFrom(reply.Content);
            if (content.GameData?.Player != null) return content;
            logger.Error("The login brought no player.");
        }
        catch (InvalidProtocolBufferException error)
        {
            logger.Error("The login cannot be read.", error);
        }
        return null;
    }

    private void OnSuccess(PbInitResponse reply, PbLoginResponse content)
    {
        (IsStranger, retryTimes) = (false, 0);
        STime.SetServerAt(reply.ServerAt);
        UpdateConfigs(content);
        var known = SPlayer.Inst.AccountId;
        logger.DebugFormat("Login: LocalAccountId={0}, LoginAccountId={1}, NewUser={2}, IsTester={3}", known, reply.AccountId, content.NewUser, content.IsTester);
        var result = content.NewUser && known == 0 ? ELoginResult.Newer
            : known == reply.AccountId ? ELoginResult.Connected : ELoginResult.Switch;
        if (content.IsTester) STester.Inst.IsTester = true;
        if (result == ELoginResult.Newer && !STester.Inst.IsTester)
        {
            SFacebook.Inst.LogEvent("fb_mobile_complete_registration", ("fb_registration_method", "normal"));
            SFirebase.Inst.LogEvent("sign_up", ("sign_up_method", "normal"));
        }
        SLogService.CreateLog("loginSuccess").AddParameter("result", result).AddParameter("newer", content.NewUser ? "1" : "0")
            .AddParameter("localAccountId", known).AddParameter("loginAccountId", reply.AccountId)
            .AddParameter("isTester", content.IsTester ? "1" : "0").CommitLauncher();
        Complete(result, content.GameData);
    }

    internal static void UpdateConfigs(PbLoginResponse content)
    {
        SGameConfig.Inst.Update(content.GameConfig);
        SServerConfig.Inst.Update(content.ServerConfig);
        HarborService.Inst.SetConfig(SServer.Inst.SelectServerConfig);
        if (content.DefaultLevelVersionPackage == null) return;
        foreach (var (number, level) in content.DefaultLevels) SGameConfig.Inst.UpdateLevel(number, level);
        SDefaultLevelVersionPackage.Inst.Update(content.DefaultLevelVersionPackage);
    }

    private void Complete(ELoginResult aResult)
    {
        (Result, Completed) = (aResult, true);
        logger.Debug("Login Complete");
    }

    private void Complete(ELoginResult aResult, PbGameData aPbData)
    {
        (Result, GameData) = (aResult, aPbData);
        logger.DebugFormat("Login Complete, Result={0}", aResult);
        if (Waitting) Setup();
        else Connect();
        Completed = true;
    }

    /// <summary>In time: the server's state is taken, unless the device has something to tell first.</summary>
    private void Setup()
    {
        logger.DebugFormat("Login in Waitting time, Result: {0}, Setup Player.", Result);
        TellAccount("Remove Local Player.");
        if (Result == ELoginResult.Switch) SPlayer.Reset();
        var connect = Commands.CommandCount() != 0;
        if (connect && Commands.IsOnlyPauseCommand())
        {
            Commands.Reset();
            connect = false;
            logger.Debug("Only Pause Command Will Use Setup Model");
        }
        if (connect) Commands.ShowCommand();
        logger.DebugFormat("Command Count: {0}, Connect Model: {1}", Commands.CommandCount(), connect);
        Finish(connect);
    }

    /// <summary>Late: the game runs already. Another account waits for its next start.</summary>
    private void Connect()
    {
        TellAccount("Waiting for Restart.");
        if (Result == ELoginResult.Switch) return;
        logger.Debug("Login not in Waitting time, Connect Player.");
        Finish(true);
    }

    /// <param name="aFate">What becomes of the local player when the server knows another.</param>
    private void TellAccount(string aFate)
    {
        var taken = GameData.Player.AccountId;
        if (Result == ELoginResult.Switch)
            logger.DebugFormat("Login With Diff Account, LocalPlayer={0}, LoginPlayer={1}, {2}", SPlayer.Inst.AccountId, taken, aFate);
        else
            logger.DebugFormat("Login And Connect {0}Account, LoginPlayer={1}", Result == ELoginResult.Newer ? "new " : "", taken);
    }

    private void Finish(bool aConnect)
    {
        SLogService.CreateLog("loginFinished").AddParameter("accountId", GameData.Player.AccountId)
            .AddParameter("connectModel", aConnect ? "1" : "0").CommitLauncher();
        if (aConnect) SServerState.Connect(GameData);
        else SServerState.TakeAll(GameData);
        SLevelVersionPackage.Inst.StartSync();
        SPlayer.Inst.Save();
        SFeedback.Inst.SetUserId(SPlayer.Inst.Uid, SPlayer.Inst.Name);
        InitServices();
        Commands.CmdAccountLauncher().Forget();
        Finished = true;
    }

    /// <summary>What needs the account: the store, the ways to the server, and whoever counts players.</summary>
    private static void InitServices()
    {
        SIapMgr.Inst.Init(SPurchaseMgr.Inst.GetSkus(), PurchaseResultCallback);
        Commands.Connect(SPlayer.Inst.AccountId);
        SLogService.Inst.Connect(SPlayer.Inst.AccountId);
        InitFirebaseParams(SPlayer.Inst.Uid).Forget();
    }

    private static async Task InitFirebaseParams(string uid)
    {
        SMax.Inst.SetUserId(uid);
        await STask.WaitUntil(static () => SFirebase.Inst.CanTrack);
        SFirebase.Inst.SetAccount(uid);
        SFirebase.Inst.SetAdjust(SAdjust.Inst.GetAdid());
        logger.Debug("Init Firebase Params Success");
    }

    /// <summary>Opens a new session in the middle of the game, for the same account, and tells the server all that it lacks.</summary>
    private async Task<bool> Renew()
    {
        var isOpen = false;
        while (true)
        {
            var reply = await Handshake();
            if (HarborService.IsRefusal(reply.Code) && !HarborService.Inst.HasEnded(reply)) await StayAway();
            if (reply.Code == HarborService.Succeeded)
            {
                (isOpen, IsStranger) = (true, false);
                if (reply.AccountId != SPlayer.Inst.AccountId)
                {
                    logger.Error("The server knows this device under another account now. The next start takes it.");
                    HarborService.Inst.Reset();
                    return false;
                }
                if (Read(reply) is { } content && await Commands.CatchUp(content.GameData.Player.CmdIndex) != null)
                {
                    retryTimes = 0;
                    return true;
                }
            }
            else if (!isOpen) return false;
            // Once a session is open a new command would come before the rest, of which nobody would ever ask again.
            await STask.Delay(RetrySeconds() * 1000);
        }
    }
}
