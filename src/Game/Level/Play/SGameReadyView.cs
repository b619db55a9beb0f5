namespace tern.Game;

/// <summary>Brings the seconds that the player has earned to the clock: for wins in a row, for items and for an ad.</summary>
public sealed class SGameReadyView : SScreen<SUILevelReady>
{
    private const int MaxCrown = 3;
    private TaskCompletionSource? understood;

    /// <summary>The tip has been read.</summary>
    public UiCommand ClickOk { get; private set; } = null!;

    /// <summary>Shows the seconds, lets them fly into the clock and waits until it has counted them.</summary>
    public async Task PlayMoveEffect(int aConfTime, int aWinStreakTime, int aItemTime, int aAdTime)
    {
        var top = SViewCtl.Inst.GameTopView;
        top.BeginPlayBeginAddTimeEffect(aConfTime);
        Root.Show();
        try
        {
            SEffSound.Inst.Play(EEffSoundId.ReadyTimeItem1);
            UI.m_imageWin.Picture = $"ui/images/icons/icon_crown{(SPlayer.Inst.WinStreak is var wins and (1 or 2) ? wins : MaxCrown)}";
            UI.m_textTime2.Text = SViewCtl.GetFormatTime(aWinStreakTime);
            UI.m_textTime1.Text = SViewCtl.GetFormatTime(aItemTime >= 1 ? aItemTime : aAdTime);
            UI.m_textTime1Count.Text = aItemTime >= 1 && aAdTime >= 1 ? "x2" : "";
            // The clips are numbered: 1 without the streak, 2 with nothing but it.
            var kind = aWinStreakTime < 1 ? "1" : aItemTime < 1 && aAdTime < 1 ? "2" : "";
            await Play("Normal");
            if (aWinStreakTime >= 1 && !SClientCfg.Inst.IsGuided(EGuideType.Winning))
            {
                SClientCfg.Inst.SaveData(EGuideType.Winning);
                await Play("GuideEnd" + kind);
                await ShowTip();
                await Play("Move" + kind);
            }
            else
            {
                await Play("End" + kind);
            }
        }
        finally
        {
            // Whatever is missing on the way: the level must begin.
            Root.Hide();
            SEffSound.Inst.Play(EEffSoundId.ReadyTimeItem3);
            await top.PlayBeginAddTimeEffect(aConfTime, aWinStreakTime, aItemTime + aAdTime);
        }
    }

    protected internal override void OnCreate()
    {
        ClickOk = new UiCommand(() => understood?.TrySetResult());
        UI.m_buttonOk.Command = ClickOk;
        UI.ClipSet!.Raised += static (operation, _) =>
        {
            if (operation == "PlaySoundReadyTime2") SEffSound.Inst.Play(EEffSoundId.ReadyTimeItem2);
        };
    }

    protected internal override void OnHide() => understood?.TrySetResult();

    private Task Play(string clip) => UI.ClipSet!.Play(clip);

    private async Task ShowTip()
    {
        UI.m_goImageTip.Visible = UI.m_buttonOk.Visible = true;
        understood = new TaskCompletionSource();
        await understood.Task;
        UI.m_goImageTip.Visible = UI.m_buttonOk.Visible = false;
    }
}
