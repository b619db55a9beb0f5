/*
 * Draws the pass as a scrolling column of steps with a bar, and follows SPassEvent.Inst.Instance.
 * OnShow brings the view up to date through UpdateList, makes the rows in sight and starts Follow,
 * which makes one missing row a frame and takes over a new pass. The bar is drawn from saveScore,
 * the score the player has already seen, until Grow has raised it to the real one. InitView sets
 * the pass and has to run before anything that counts steps or makes rows.
 */
namespace tern.Game;

/// <summary>The pass with all its steps. After won levels the bar grows before the player's eyes.</summary>
public sealed class SPassEventView : SScreen<SUIPass>, IOfferDisplay
{
    /// <summary>
    /// The distance from one step to the next: row 2 stands at 40 + 2 * 272 = 584.
    /// </summary>
    private const float Pitch = 272;
    private const float Left = 28;
    private const float Top = 40;
    private const float Middle = Top + 118;
    /// <summary>The bar has air around its round ends.</summary>
    private const float BarEnds = 18;
    private const int GrowDelay = 500;
    private const float GrowSeconds = 1;

    // Those in view are made first, the others one in a frame.
    private readonly List<SPassEventItemView?> rows = [];
    private SPassEventFinishItemView finish = null!;
    private SPassEventInstance? pass;
    private int steps;
    private int saveScore;
    private bool isEnded;

    private static SLocalization Texts => SLocalization.Inst;

    /// <summary>Gifts, premium or the pass itself have changed.</summary>
    public void UpdateList()
    {
        if (!Root.Active) return;
        if (SPassEvent.Inst.Instance is not { } instance)
        {
            Root.Hide();
            return;
        }
        // The same pass keeps its saveScore, so a refresh does not skip the growth still to be
        // shown. A new pass or another number of steps starts over.
        if (instance != pass || instance.Lvs.Count != steps) InitView(instance);
        UI.m_premium.Set(instance.Premium);
        finish.SetData(instance);
        ShowScore(saveScore);
    }

    void IOfferDisplay.RefreshOffers() => UpdateList();

    /// <summary>Leads to the first gift that can be taken; false when none waits.</summary>
    public bool ShowWaiting()
    {
        if (pass?.Lvs.FirstOrDefault(static lv => lv.IsClaimable || lv.IsPremiumClaimable) is not { } waiting) return false;
        // Index counts from 1, rows from 0: Index 4 scrolls to 3 * 272 = 816.
        UI.m_scrollRect.ScrollTo((waiting.Index - 1) * Pitch);
        return true;
    }

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.m_buttonInfo.Command = new UiCommand(SViewCtl.Inst.uiPassEventHelp.Show);
        UI.m_buttonActivite.Command = new UiCommand(SPassEventPurchaseView.Open);
        finish = new SPassEventFinishItemView(SUIPassEventFinishItem.CreateInstance()!);
        finish.Node.X = Left;
        UI.m_goItemInfo.Add(finish.Node);
    }

    protected internal override void OnShow()
    {
        UpdateList();
        // UpdateList hides the view when there is no pass, but the field may still hold the last
        // one, so both are checked.
        if (pass == null || !Root.Active) return;
        InitScrollViewPos();
        // An offset of 600 gives row 2, the first one at least partly in view.
        var first = (int)(UI.m_scrollRect.Offset / Pitch);
        for (var i = first; i < steps && i * Pitch < UI.m_scrollRect.Offset + UI.m_scrollRect.Height; i++) MakeRow(i);
        EachFrame(Follow);
        if (pass.Score > saveScore) Grow(pass.Score).Forget();
        if (SClientCfg.Inst.IsGuided(EGuideType.PassEvent)) return;
        SClientCfg.Inst.SaveData(EGuideType.PassEvent);
        SViewCtl.Inst.uiPassEventHelp.Show();
    }

    /// <summary>
    /// What was reached by now counts as seen, even if the growth was cut short; the next showing
    /// grows only from here.
    /// </summary>
    protected internal override void OnHide() => saveScore = pass?.Score ?? 0;

    protected override void OnSecond()
    {
        if (pass == null) return;
        UI.m_textTime.Text = SViewCtl.GetFormatTimeLeft(pass.TimeLeft);
        // The piggy bank is redrawn only at the moment the pass ends.
        if (isEnded == pass.IsEnded) return;
        isEnded = pass.IsEnded;
        finish.SetData(pass);
    }

    private void InitView(SPassEventInstance instance)
    {
        (pass, steps, saveScore, isEnded) = (instance, instance.Lvs.Count, instance.Score, instance.IsEnded);
        while (rows.Count < steps) rows.Add(null);
        // Rows are reused and never removed: after a pass of 30 steps, one of 20 hides the other
        // ten.
        for (var i = 0; i < rows.Count; i++)
        {
            if (rows[i] is not { } row) continue;
            row.Node.Visible = i < steps;
            if (i < steps) row.SetData(instance.Lvs[i]);
        }
        finish.Node.Y = Top + steps * Pitch;
        UI.m_goItemInfo.Height = finish.Node.Y + finish.Node.Height + Pitch / 2;
        UI.m_goSlider.Height = (steps - 1) * Pitch;
    }

    /// <summary>The hall ends a pass after its last gift, and begins the next one: what is sold here is always that of the shown one.</summary>
    private void Follow()
    {
        if (pass != SPassEvent.Inst.Instance)
        {
            UpdateList();
            if (!Root.Active) return;
            InitScrollViewPos();
        }
        MakeNextRow();
    }

    private void MakeNextRow()
    {
        // IndexOf gives -1 once no slot is empty; empty slots beyond the current steps are left
        // alone.
        var next = rows.IndexOf(null);
        if (next >= 0 && next < steps) MakeRow(next);
    }

    private void MakeRow(int index)
    {
        if (rows[index] != null) return;
        var row = rows[index] = new SPassEventItemView(SUIPassEventItem.CreateInstance()!);
        row.Node.SetPosition(Left, Top + index * Pitch);
        UI.m_goItemInfo.Add(row.Node);
        row.SetData(pass!.Lvs[index]);
        row.UpdateView(index <= StepOf(saveScore));
    }

    /// <summary>The bars fill up to the new score; steps that they pass open.</summary>
    private async Task Grow(int to)
    {
        // The pass can be replaced during each wait. The growth then stops, as its scores belong
        // to the old one.
        var grown = pass;
        await Delay(GrowDelay);
        if (pass != grown) return;
        var before = StepOf(saveScore);
        UI.ClipSet!.Play("goGianEffect").Forget();
        await While(Tweens.Value(this, saveScore, to, GrowSeconds, (view, score) =>
        {
            if (view.pass == grown) view.ShowScore(score);
        }, Ease.OutQuad).Done);
        if (pass != grown) return;
        saveScore = to;
        if (StepOf(to) > before) UI.ClipSet.Play("goUpLvEffect").Forget();
    }

    /// <summary>Reached steps, less the first one, which is everybody's.</summary>
    private int StepOf(float score) => pass!.Lvs.Count(lv => lv.Config.Quantity <= score) - 1;

    /// <summary>
    /// Relies on quantities that rise from step to step, since StepOf uses a count as an index.
    /// With quantities 0, 10, 30 and a score of 15, step is 1, the text is 5/20 and the bar is 18 +
    /// 272 + 5/20 * 272 = 358 high. Below the first quantity step is -1 and the bar shows only its
    /// ends.
    /// </summary>
    private void ShowScore(float score)
    {
        var (lvs, step) = (pass!.Lvs, StepOf(score));
        var isMax = step >= lvs.Count - 1;
        var from = step < 0 ? 0 : lvs[step].Config.Quantity;
        var need = isMax ? 0 : lvs[step + 1].Config.Quantity - from;
        UI.m_textLv.Text = $"{Math.Min(step + 1, lvs.Count - 1)}";
        UI.m_sliderLvScore.Max = isMax ? 1 : need;
        UI.m_sliderLvScore.Value = isMax ? 1 : score - from;
        UI.m_sliderLvScore.Text = isMax ? Texts.GetText("halltop.max") : $"{(int)(score - from)}/{need}";
        UI.m_goSliderValue.Height = BarEnds + Math.Max(step, 0) * Pitch + (isMax || step < 0 ? 0 : (score - from) / need * Pitch);
        // Rows not made yet are skipped; MakeRow gives them their state later.
        for (var i = 0; i < lvs.Count; i++) rows[i]?.UpdateView(i <= step);
    }

    /// <summary>The step that is being worked on stands in the middle.</summary>
    private void InitScrollViewPos()
    {
        // Takes the real score, not saveScore, so the list already stands where the growth will
        // end.
        var middle = Math.Max(StepOf(pass!.Score), 0) * Pitch + Middle;
        UI.m_scrollRect.ScrollTo(middle - UI.m_scrollRect.Height / 2, 0);
    }
}
