namespace tern.Game;

/// <summary>The small panel of testers, for what is needed in the middle of a game.</summary>
public sealed class SDebugView : SScreen<SUIDebug>
{
    protected internal override void OnCreate()
    {
        UI.m_button1.Command = new UiCommand(STesterTools.DeleteAccount);
        UI.m_button2.Command = new UiCommand(static () => SMainCtl.Inst.ShowInfo = !SMainCtl.Inst.ShowInfo);
        UI.m_button3.Command = new UiCommand(STesterTools.TryConsentOrReminders);
        UI.m_button4.Command = new UiCommand(STesterTools.ShowAds);
        UI.m_button5.Command = new UiCommand(STesterTools.Restart);
        UI.m_button6.Command = new UiCommand(STesterTools.DisableTools);
        UI.m_button7.Command = new UiCommand(() =>
        {
            Root.Hide();
            return SGraphicsSettingWindow.Open();
        });
        UI.m_buttonClose.Click += () => Root.Hide();
        STesterTools.Bind(UI.m_toggleAd, STesterTools.ExemptAd);
        STesterTools.Bind(UI.m_toggleAutoMatch, STesterTools.AutoMatch);
        STesterTools.Bind(UI.m_toggleCardGroup, STesterTools.CardGroup);
        STesterTools.Bind(UI.m_toggleMoveInitVacant, STesterTools.MoveInitVacant);
        STesterTools.Bind(UI.m_toggleEnableDailyChallengeTest, STesterTools.DailyChallengeTest);
    }

    protected internal override void OnShow() => UI.m_show.Play().Forget();
}
