namespace tern.Game;

/// <summary>The level race before a level: an invitation, or who is where.</summary>
public sealed class SRacePanel
{
    private readonly SUIGoRacing panel;
    private readonly UiController shown;
    private readonly SUIGoRacingItem[] rows;

    /// <param name="aShown">Shows the panel on its second page.</param>
    /// <param name="aLeave">Makes way for the race that the player has joined.</param>
    public SRacePanel(SUIGoRacing aPanel, UiController aShown, Action aLeave)
    {
        panel = aPanel;
        shown = aShown;
        rows = [panel.m_go_racing_item_1, panel.m_go_racing_item_2, panel.m_go_racing_item_3, panel.m_go_racing_item_4, panel.m_go_racing_item_5];
        panel.m_btn_start.Command = new UiCommand(OnRacingStart);

        async Task OnRacingStart()
        {
            // Nobody has to wait for it: the player may have gone on.
            if (!await SContest.JoinRace() || !panel.IsOnScreen) return;
            aLeave();
            SViewCtl.Inst.uiRacingShow.Show();
        }
    }

    public void RefreshRacing()
    {
        var race = SLevelSettlement.Events.OfType<ILevelRace>().FirstOrDefault(static race => race.IsThere);
        shown.Set(race != null);
        if (race == null) return;
        panel.m_state.Set(race.Racers.Count > 0);
        foreach (var (lane, racer, rank) in SRaceGrid.Place(race.Racers)) RefreshRacingItem(rows[lane], racer, rank);
    }

    private static void RefreshRacingItem(SUIGoRacingItem row, SRacer racer, int rank)
    {
        row.m_isself.Set(racer.IsSelf);
        row.m_text_name.Text = racer.IsSelf ? SLocalization.Inst.GetText("racingshow.you") : racer.Name;
        row.m_text_ranking.Text = $"{rank}/5";
    }
}
