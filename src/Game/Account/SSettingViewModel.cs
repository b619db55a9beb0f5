namespace tern.Game;

/// <summary>Where the settings lead, and how a sign-in is bound to the account or changes it.</summary>
public sealed class SSettingViewModel
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SSettingViewModel));

    public SSettingViewModel()
    {
        ClickClose = new UiCommand(Panel.Hide);
        ClickLanguage = new UiCommand(() => Leave(SLanguageWindow.Open));
        ClickDelete = new UiCommand(OnDelete);
        ClickSupport = new UiCommand(SFeedBackWindow.Open);
        ClickDebug = new UiCommand(() => Leave(SDebugWindow.Open));
        ClickGooglePlaySign = new UiCommand(OnGooglePlaySign);
    }

    public SSoundSwitches Sounds { get; } = new();
    public UiCommand ClickClose { get; }
    public UiCommand ClickDelete { get; }
    public UiCommand ClickDebug { get; }
    public UiCommand ClickSupport { get; }
    public UiCommand ClickGooglePlaySign { get; }
    public UiCommand ClickLanguage { get; }

    private static SScreenRoot Panel => SViewCtl.Inst.uiSetting;

    public async Task OnGooglePlaySign()
    {
        if (!SViewCtl.Inst.GetIsConnected(true)) return;
        var login = await SGooglePlay.Inst.Login();
        if (login.Code == LoginResult.SignedIn) await BindPlatform(EAccountPlatform.GooglePlay, login.ToJson());
        else if (login.Code != LoginResult.Left) SAccountActions.Tell("google_login_error");
    }

    /// <summary>Binds the account to that of a platform, or offers to change to the one that is bound to it already.</summary>
    public async Task BindPlatform(EAccountPlatform aPlatform, string aExdata)
    {
        logger.DebugFormat("Bind Platform Begin: {0}", aPlatform);
        var reply = await SViewCtl.Inst.Send(SCommandService.Inst.CmdAccountBindPlatform(aPlatform, aExdata));
        switch ((ECode)reply.PbResponse.Code)
        {
            case ECode.Succ:
                logger.DebugFormat("Bind Platform Success: {0}", aPlatform);
                SPlayer.Inst.Save();
                SViewCtl.Inst.SettingView.ChangeSignBtn();
                break;
            case ECode.AlreadyBind when LoginResult.Parse(aExdata)?.Uid == SPlayer.Inst.GooglePlayUid:
                SAccountActions.Tell("setting.sign.same");
                break;
            // The player has a sign-in, and this one leads to nobody yet.
            case ECode.AlreadyBind:
                await AskToSwitch("switchaccount.fresh");
                break;
            case ECode.SwitchAccount:
                await AskToSwitch(SPlayer.Inst.IsBindGooglePlay ? "switchaccount.own" : "switchaccount.info");
                break;
            default:
                logger.DebugFormat("Bind Account Error: {0} -> {1}", reply.PbResponse.Code, reply.PbResponse.ErrMsg);
                SAccountActions.Tell("google_login_error");
                break;
        }

        Task AskToSwitch(string info) => SSwitchAccountWindow.Open(() => LoginPlatform(aPlatform, aExdata), static () => logger.Debug("Switch Account Cancel"), info);
    }

    /// <summary>Changes to the account of the sign-in. Whatever fails, the present one stays and the player is told.</summary>
    public async Task LoginPlatform(EAccountPlatform aPlatform, string aExdata)
    {
        switch (await SViewCtl.Inst.Send(SAccountSwitch.To(aPlatform, aExdata)))
        {
            case EAccountSwitch.Done:
                SLauncherCtl.Inst!.RestartGame().Forget();
                break;
            case EAccountSwitch.Waiting:
                SAccountActions.Tell("switchaccount.waiting");
                break;
            default:
                SAccountActions.Tell("switchaccount.failed");
                break;
        }
    }

    private static Task OnDelete() => Leave(SPlayer.Inst.IsDeleting && !SMainCtl.Inst.LoginResult.IsStranger ? SDeletingView.Open : SDeleteUserWindow.Open);

    private static Task Leave(Func<Task> open)
    {
        Panel.Hide();
        return open();
    }
}
