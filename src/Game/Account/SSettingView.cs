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
        UI.m_language.Command = model.ClickLanguage;
        UI.m_support.Command = model.ClickSupport;
        UI.m_signIn.Command = model.ClickGooglePlaySign;
        UI.m_delete.Command = model.ClickDelete;
        UI.m_buttonDebug.Command = model.ClickDebug;
        UI.m_privacy.Command = new UiCommand(SPolicyWindow.OpenPrivacy);
        UI.m_agreement.Command = new UiCommand(SPolicyWindow.OpenAgreement);
        SSoundSwitches.Bind(UI, model.Sounds, UI.m_sound.m_toggle, UI.m_music.m_toggle);
    }

    protected internal override void OnShow()
    {
        model.Sounds.Refresh();
        ChangeSignBtn();
        UI.m_buttonDebug.Visible = STester.Inst.EnableTester;
        UI.m_id.Text = $"ID:{SPlayer.Inst.AccountId}({SPlayer.Inst.Group})";
        UI.m_version.Text = $"Ver:{SMain.Version}";
        UI.m_show.Play().Forget();
    }

    /// <summary>Answers come and are read while the settings stand behind the help desk.</summary>
    protected override void OnSecond()
    {
        var answers = SFeedback.Inst.NewMessageCount;
        UI.m_supportBadge.Visible = answers > 0;
        UI.m_supportBadge.Text = $"{answers}";
    }
}
