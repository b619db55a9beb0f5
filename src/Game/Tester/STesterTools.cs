namespace tern.Game;

/// <summary>What the panels of testers do and switch.</summary>
internal static class STesterTools
{
    private const int ReminderSeconds = 10;
    private const int RepeatSeconds = 30;
    private const string ConsentShown = "The CMP alert was shown successfully";

    private static readonly ILog logger = LogManager.GetLogger(typeof(STesterTools));
    private static STester Tester => STester.Inst;

    public static readonly Switch ExemptAd = new("No ads", "EnableExemptAd", static () => Tester.EnableExemptAd, static on => Tester.EnableExemptAd = on);
    public static readonly Switch AutoMatch = new("Match by itself", "EnableAutoMatch", static () => Tester.EnableAutoMatch, static on => Tester.EnableAutoMatch = on);
    public static readonly Switch CardGroup = new("All goods", "EnableCardGroup", static () => Tester.EnableCardGroup, static on => Tester.EnableCardGroup = on);
    public static readonly Switch MoveInitVacant = new("Gaps on moving shelves", "EnableMoveInitVacant",
        static () => !Tester.EnableNoMoveInitVacant, static on => Tester.EnableNoMoveInitVacant = !on);
    public static readonly Switch DailyChallengeTest = new("Play any day", "EnableDailyChallengeTest",
        static () => Tester.EnableDailyChallengeTest, static on => Tester.EnableDailyChallengeTest = on);

    /// <summary>Shows the switch and follows presses on it, as far as it lets itself be set.</summary>
    public static void Bind(SUISwitchToggle aToggle, Switch aSwitch)
    {
        aToggle.m_title.Text = aSwitch.Title;
        aToggle.m_toggle.Selected = aSwitch.Get();
        aToggle.m_toggle.Changed += () =>
        {
            aSwitch.Set(aToggle.m_toggle.Selected);
            aToggle.m_toggle.Selected = aSwitch.Get();
            logger.DebugFormat("{0}: {1}", aSwitch.Name, aSwitch.Get());
        };
    }

    /// <summary>Deletes the account at once. Without the server's word nothing is lost.</summary>
    public static async Task DeleteAccount()
    {
        if (await SCommandService.Inst.CmdAccountDeleteNow()) await SAccountActions.BeginAnew();
    }

    public static Task Restart() => SLauncherCtl.Inst!.RestartGame();

    public static async Task DisableTools()
    {
        Tester.EnableTester = false;
        await Restart();
    }

    public static void ShowAds() => SViewCtl.Inst.addTip(SMax.Inst.ShowDebugger());

    /// <summary>Asks for consent where the law wants it, and tells what came of it.</summary>
    public static async Task<string> AskConsent()
    {
        var ads = SMax.Inst;
        if (ads.IsInitialized && ads.UserGeography != EUserGeography.GDPR) return "The law asks for no consent here.";
        if (await ads.AskConsent() is { } error)
        {
            logger.Error(error);
            return error;
        }
        logger.Debug(ConsentShown);
        return ConsentShown;
    }

    /// <summary>Asks for consent where the law wants it; elsewhere tries the reminders.</summary>
    public static async Task TryConsentOrReminders()
    {
        var region = SMax.Inst.UserGeography;
        if (region == EUserGeography.GDPR)
        {
            SViewCtl.Inst.addTip(await AskConsent());
            return;
        }
        SViewCtl.Inst.addTip(SNotification.Inst.Initialized ? $"User Gography: {region}" : "This system shows no reminders.");
        SNotification.Inst.Send(ReminderSeconds, "test1", "this is a test notification");
        SNotification.Inst.SendRepeat(ReminderSeconds, RepeatSeconds, "test2", "this is a test repeat notification");
    }

    public sealed record Switch(string Title, string Name, Func<bool> Get, Action<bool> Set);
}
