namespace tern.Game;

/// <summary>The hall: what the player owns and the way into the next level.</summary>
public sealed class SHallView() : SScreen<SUIHallPage>(SUIHallPage.URL)
{
    protected internal override void OnCreate()
    {
        UI.m_buttonPlay.Command = new UiCommand(SGameStartWindow.Inst.Show);
        STimerCtl.Inst.Timer1s!.Sub(Refresh);
    }

    protected internal override void OnShow() => Refresh();

    protected internal override void OnDestroy() => STimerCtl.Inst.Timer1s?.Unsub(Refresh);

    private void Refresh()
    {
        if (!Root.Active) return;
        var player = SPlayer.Inst;
        UI.m_coins.Text = player.Coins.ToString("N0", SLocalization.Inst.CultureInfo);
        UI.m_livesCount.Text = $"{player.Life}";
        UI.m_lives.Text = player.Life >= player.TotalLifeMax ? SLocalization.Inst.GetText("halltop.max") : SViewCtl.GetFormatBuffTime(player.NextLiftDuration);
        UI.m_buttonPlay.Text = SLocalization.Inst.GetFormattedText("hall.level", player.ShowLv);
    }
}
