namespace tern.Game;

/// <summary>Sounds, language, help and everything about the account.</summary>
public sealed class SSettingView : SScreen<SUISettings>
{
    private readonly SSettingViewModel model = new();

    /// <summary>Says whether the player can sign in, or change to another account.</summary>
    public void ChangeSignBtn() => UI.m_signed.Set(SPlayer.Inst.IsBindGooglePlay);

    protected internal override void OnCreate()
    {
        UI.m_close.Command = model.ClickClose;
        UI.m_buttonLanguage.Command = model.ClickLanguage;
        UI.m_buttonSupport.Command = model.ClickSupport;
        UI.m_buttonGooglePlaySign.Command = model.ClickGooglePlaySign;
        UI.m_buttonDelete.Command = model.ClickDelete;
        UI.m_buttonDebug.Command = model.ClickDebug;
        UI.m_privacy.Command = new UiCommand(SPolicyWindow.OpenPrivacy);
        UI.m_agreement.Command = new UiCommand(SPolicyWindow.OpenAgreement);
        SSoundSwitches.Bind(UI, model.Sounds, UI.m_toggleSound.m_toggle, UI.m_toggleMusic.m_toggle);
    }

    protected internal override void OnShow()
    {
        model.Sounds.Refresh();
        ChangeSignBtn();
        // So does the line say that has sent them here.
        UI.m_buttonDelete.Text = SLocalization.Inst.GetText(SMainCtl.Inst.LoginResult.IsStranger ? "setting.btn.anew" : "setting.btn.delete");
        UI.m_buttonDebug.Visible = STester.Inst.EnableTester;
        UI.m_textId.Text = $"ID:{SPlayer.Inst.AccountId}({SPlayer.Inst.Group})";
        UI.m_textVer.Text = $"Ver:{SMain.Version}";
        UI.m_show.Play().Forget();
    }

    /// <summary>Answers come and are read while the settings stand behind the help desk.</summary>
    protected override void OnSecond()
    {
        var answers = SFeedback.Inst.NewMessageCount;
        UI.m_goFeedTip.Visible = answers > 0;
        UI.m_goFeedTip.Text = $"{answers}";
    }
}
