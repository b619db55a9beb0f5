namespace tern.Game;

/// <summary>How a sign-in with another account ended. It travels to servers as it stands: the order of its fields is fixed.</summary>
public sealed class LoginResult
{
    public const int SignedIn = 1;
    public const int Failed = 2;

    /// <summary>The player has chosen no account.</summary>
    public const int Left = 3;

    /// <summary>0 while it runs, then one of those above; others as the service has them.</summary>
    public int Code;
    public string Msg = "";
    public string Uid = "";
    public string Token = "";
    public string Name = "";
    public string Uri = "";
    public string Email = "";

    /// <summary>Can be used once, by a server.</summary>
    public string AuthCode = "";

    /// <summary>Fails for a text that is no such record.</summary>
    public static LoginResult? Parse(string aJson) => System.Text.Json.JsonSerializer.Deserialize<LoginResult>(aJson, Json);

    public string ToJson() => System.Text.Json.JsonSerializer.Serialize(this, Json);

    private static readonly System.Text.Json.JsonSerializerOptions Json = new() { IncludeFields = true };
}

/// <summary>The platform's accounts, and the newer versions that its store brings.</summary>
public sealed class SGooglePlay : SSingleton<SGooglePlay>
{
    private const int UpdateAvailable = 2;
    private const int CannotWait = 5;

    // The platform is set up once for the program, restarts of the game included.
    private static readonly SPerHost<Known> Hosts = new(static _ => new Known());

    public static bool IsInitialized => Hosts.Current.Initialized;

    public void Init()
    {
        if (IsInitialized || SPartners.Current.SignIn is not { } platform) return;
        logger.Debug("Init Begin");
        platform.Init();
        Hosts.Current.Initialized = true;
    }

    /// <summary>Signs out first, so that the player is asked each time.</summary>
    public async Task<LoginResult> Login()
    {
        if (SPartners.Current.SignIn is not { } platform) return new LoginResult { Code = LoginResult.Failed };
        PlatformAccount? account;
        try
        {
            platform.SignOut();
            account = await platform.Authenticate().HeardUntil(STask.CancelSource.Token);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            logger.Error("Authenticate failed: " + e.Message);
            return new LoginResult { Code = LoginResult.Failed };
        }
        if (account == null) return new LoginResult { Code = LoginResult.Left };
        logger.Debug("Authenticate success:");
        logger.DebugFormat("UserName: {0}", account.Name);
        return new LoginResult
        {
            Code = LoginResult.SignedIn,
            Uid = account.Uid,
            Token = account.Token,
            Name = account.Name,
            Uri = account.Uri,
            Email = account.Email,
            AuthCode = account.AuthCode,
        };
    }

    /// <summary>Offers a newer version, where there is one. Nothing that fails here holds up the game.</summary>
    public async Task CheckUpdate()
    {
        if (SPartners.Current.Updates is not { } updates) return;
        logger.Debug("CheckUpdate Start");
        try
        {
            if (await updates.Ask() is not { } update)
            {
                logger.Warn("CheckUpdate: there is no information about updates.");
                return;
            }
            logger.Debug(update);
            if (update.Availability != UpdateAvailable) return;
            var immediate = update.Priority == CannotWait;
            if (immediate ? update.AllowsImmediate : update.AllowsFlexible) await StartUpdate(updates, update, immediate);
            else logger.WarnFormat("CheckUpdate: the store allows no {0} update.", immediate ? "immediate" : "flexible");
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            logger.ErrorFormat("CheckUpdate Error: {0}", e.Message);
        }
    }

    private static async Task StartUpdate(IAppUpdates updates, AppUpdate update, bool immediate)
    {
        var name = $"CheckUpdate {(immediate ? "StartImmediateUpdate" : "StartFlexibleUpdate")}";
        logger.Debug(name);
        try
        {
            await updates.Load(update, immediate);
            if (!immediate) logger.DebugFormat("{0} StartUpdate Finish", name);
            logger.DebugFormat("{0} CompleteUpdate Finish: {1}", name, immediate ? "NoError" : await updates.Complete());
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            logger.ErrorFormat("{0} Error: {1}", name, e.Message);
        }
    }

    private sealed class Known
    {
        public bool Initialized;
    }
}
