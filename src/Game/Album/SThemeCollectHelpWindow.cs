/*
 * Plays a clip that lays down the help notes, with a sound for each operation named in the table,
 * and closes on a press once the clip no longer runs. OnCreate binds the model and the clip;
 * OnBeforeShow records the guide and starts the clip.
 */
namespace tern.Game;

/// <summary>How the album works. Who has seen it needs no other guide to it.</summary>
public sealed class SThemeCollectHelpWindow : SDialog<SThemeCollectHelpWindow, SUIThemeCollectHelp>
{
    private static readonly Dictionary<string, EEffSoundId> notes = new()
    {
        ["help1"] = EEffSoundId.ClearPlastic1,
        ["help2"] = EEffSoundId.ClearPlastic2,
        ["help3"] = EEffSoundId.ClearPlastic3,
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        var model = SUICtl.Inst.ThemeCollectHelpViewModel;
        UI.m_btnClose.Command = model.ClickClose;
        UI.ClipSet!.Raised += static (operation, _) =>
        {
            // An operation that is not in the table passes without a sound.
            if (notes.TryGetValue(operation, out var sound)) SEffSound.Inst.Play(sound);
        };
        var set = UI.CreateBindingSet(model);
        set.On(asked => asked.CloseSuccessRequest, OnCloseSuccess);
        set.Build();
        UI.m_goHelp1.m_textInfo1.SetKey("themecollecthelp.info1");
        UI.m_goHelp2.m_textInfo2.SetKey("themecollecthelp.info2");
        UI.m_goHelp3.m_textInfo3.SetKey("themecollecthelp.info3");
    }

    protected override void OnBeforeShow()
    {
        // SThemeCollectMainWindow tests this same guide type before it opens the help unasked, so
        // it is saved on showing, however the window is closed later.
        SClientCfg.Inst.SaveData(EGuideType.ThemeShow);
        UI.m_show.Play().Forget();
    }

    /// <summary>The first press lays all notes down at once.</summary>
    private void OnCloseSuccess()
    {
        if (UI.m_show.IsPlaying) UI.m_show.Stop();
        else Hide();
    }
}
