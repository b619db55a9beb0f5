namespace tern.Game;

/// <summary>How long the account is still there. The player keeps it, leaves the game, or goes to another account while this one goes.</summary>
public sealed class SDeleteUserCountdownWindow : SDialog<SDeleteUserCountdownWindow, SUIDeleteUserCountdown>
{
    /// <summary>"1d 1h 1m", below a day "23:59:59", below an hour "01:01".</summary>
    public static string FormatTime(long aSeconds)
    {
        var time = TimeSpan.FromSeconds(Math.Clamp(aSeconds, 0, int.MaxValue));
        return time.Days > 0 ? $"{time.Days}d {time.Hours}h {time.Minutes}m" : SViewCtl.GetFormatCountDown((int)time.TotalSeconds);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_buttonUndelete.Command = new UiCommand(OnUndelete);
        UI.m_buttonSwitch.Command = new SSettingViewModel().ClickGooglePlaySign;
        UI.m_buttonQuit.Command = new UiCommand(static () => SLauncherCtl.Inst!.QuitGame());
    }

    protected override void OnBeforeShow() => UI.m_signed.Set(SPlayer.Inst.IsBindGooglePlay);

    protected override void OnSecond() =>
        UI.m_textTime.Text = FormatTime(SPlayer.Inst.IsDeleting ? SPlayer.Inst.DeleteAt - STime.ServerNowAt() : 0);

    private async Task OnUndelete()
    {
        if (await SAccountActions.Undelete()) Hide();
    }
}
