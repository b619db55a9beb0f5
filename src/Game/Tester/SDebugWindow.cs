namespace tern.Game;

/// <summary>What testers do to their account, their level and the rules.</summary>
public sealed class SDebugWindow : SDialog<SDebugWindow, SUIDebugWindowFrame>
{
    private const int Gift = 10000;
    private const int FarLevel = 1000;

    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_closeButton.Click += () => Hide(true);
        UI.m_btnDeleteAccount.Command = new UiCommand(STesterTools.DeleteAccount);
        UI.m_btnSwitchAccount.Command = new UiCommand(STesterTools.BeginAnew);
        UI.m_btnRestartGame.Command = new UiCommand(STesterTools.Restart);
        UI.m_btnDisableTester.Command = new UiCommand(STesterTools.DisableTools);
        UI.m_btnMaxDebug.Command = new UiCommand(SMax.Inst.ShowDebugger);
        UI.m_btnMaxCmp.Command = new UiCommand(STesterTools.TryConsentOrReminders);
        UI.m_btnSwitchDebug.Command = new UiCommand(static () => SMainCtl.Inst.ShowInfo = !SMainCtl.Inst.ShowInfo);
        UI.m_btnTheme.Command = new UiCommand(static () => SPlayer.Inst.AddTicket(Gift));
        UI.m_btnHomeDecoration.Command = new UiCommand(OnHomeDecoration);
        UI.m_btnDeleteGuideData.Command = new UiCommand(static () =>
        {
            SClientCfg.Inst.DeleteGuideData();
            SClientCfg.Inst.ForgetUnlocks();
        });
        UI.m_btnLockEffect.Command = new UiCommand(() =>
        {
            Hide(true);
            SViewCtl.Inst.HallView.PlayBeginEffect();
        });
        STesterTools.Bind(UI.m_toggleDisableAd, STesterTools.ExemptAd);
        STesterTools.Bind(UI.m_toggleAutoMatch, STesterTools.AutoMatch);
        STesterTools.Bind(UI.m_toggleCardGroup, STesterTools.CardGroup);
        STesterTools.Bind(UI.m_toggleMoveEmtpy, STesterTools.MoveInitVacant);
        STesterTools.Bind(UI.m_toggleDailyChallengeTest, STesterTools.DailyChallengeTest);
        UI.m_designLevelSelect.Picked += static level => SPlayer.Inst.SetLv(level);
        UI.m_extendLevelSelect.Picked += static level => SPlayer.Inst.SetLoopLv(level);
    }

    protected override void OnBeforeShow()
    {
        var player = SPlayer.Inst;
        var group = SGameConfig.Inst.GroupPackage.FindGroup(player.Group);
        UI.m_designLevelSelect.Show("Level", 1, (group?.MaxLevelId ?? 0) + 1, player.Lv);
        UI.m_extendLevelSelect.Show("Loop level", 1, SGameConfig.Inst.LoopLevelPackage.levels.Count + 1, player.LoopLv);
    }

    private async Task OnHomeDecoration()
    {
        await Hide(true);
        SPlayer.Inst.AddFurniturePoint(Gift);
        SPlayer.Inst.SetLv(FarLevel);
        await SHomeDecorationRoomsWindow.Open();
    }
}
