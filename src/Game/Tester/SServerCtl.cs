namespace tern.Game;

/// <summary>Lets testers choose a server before the game starts.</summary>
internal static class SServerCtl
{
    /// <summary>Ends once the tester has confirmed.</summary>
    public static async Task Pick(CancellationToken aCancel)
    {
        var panel = SUITesterLauncher.CreateInstance()!;
        (UiButton Choice, string Uid)[] choices =
        [
            (panel.m_TogRelease, SServer.Official), (panel.m_TogTest1, "s101"), (panel.m_TogTest2, "s102"), (panel.m_TogDevelop1, "s201"),
            (panel.m_TogDevelop2, "s202"),
        ];
        var group = new UiButtonGroup();
        foreach (var (choice, uid) in choices)
        {
            choice.Group = group;
            choice.Selected = uid == SServer.Inst.SelectServerUid;
        }
        // The game has no place for them yet.
        using var tips = new STips();
        panel.m_DebugGo.Command = new UiCommand(() => tips.Show(SMax.Inst.ShowDebugger()));
        panel.m_Debug2Go.Command = new UiCommand(async () => tips.Show(await STesterTools.AskConsent()));
        // How loud a press is, stands in the player's save, and that belongs to the server.
        UiButton[] buttons = [panel.m_DebugGo, panel.m_Debug2Go, panel.m_confirm, .. choices.Select(static row => row.Choice)];
        foreach (var button in buttons) button.Sound = null;
        var confirmed = new TaskCompletionSource();
        panel.m_confirm.Click += () => confirmed.TrySetResult();
        await SOnTop.Show(panel);
        try
        {
            await confirmed.Task.WaitAsync(aCancel);
            // Without a choice the last one holds.
            if (choices.FirstOrDefault(static row => row.Choice.Selected).Uid is { } chosen) SServer.Inst.SelectServerUid = chosen;
        }
        finally
        {
            panel.Destroy();
        }
    }
}
