namespace tern.Game;

/// <summary>
/// Opens card packs before the player's eyes, one after another. Their cards are in the album already: whatever becomes of
/// the window, none is lost.
/// </summary>
public sealed class SThemeCollectOpenPacakgeWindow : SDialog<SThemeCollectOpenPacakgeWindow, SUIThemeCollectOpenPacakge>
{
    private readonly List<SThemeCollectCard> cards = [];
    private Task last = Task.CompletedTask;
    private TaskCompletionSource collected = new();
    private int waiting;

    private SUIGoGainPacakge View => UI.m_MainView;

    /// <summary>
    /// Opens the packs once all earlier ones are collected. Ends with the window: when the player has collected the last pack
    /// of all, or when it has to go before.
    /// </summary>
    public async Task PlayThemeReward(IEnumerable<SRewardThemeCardPackage> aPacks)
    {
        // Several packs of a kind hold equally many cards, one after another. Taken now: the next claim opens them anew.
        var packs = aPacks.SelectMany(static pack =>
            pack.Cards.Chunk(Math.Max(pack.Cards.Count / Math.Max(pack.Amount, 1), 1)).Select(cards => (pack.Uid, cards))).ToList();
        last = Play(last, packs);
        for (Task? seen = null; seen != last;) await (seen = last);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Chests and the shop hold packs, too.
        LieOnTop();
        var model = SUICtl.Inst.ThemeCollectOpenPacakgeViewModel;
        View.m_btnCollect.Command = model.ClickClose;
        View.m_btnClose.Command = model.ClickStop;
        View.m_listCard.ItemRenderer = (index, item) => ((SUIGoThemeCollectInfoItem)item).ShowGain(cards[index]);
        View.ClipSet!.Raised += static (operation, _) =>
        {
            if (operation == "playsound") SEffSound.Inst.Play(EEffSoundId.ThemeCardPackageOpen);
        };
        var set = UI.CreateBindingSet(model);
        set.On(asked => asked.CloseSuccessRequest, () => collected.TrySetResult());
        set.On(asked => asked.StopSuccessRequest, View.m_open.Stop);
        set.Build();
    }

    protected override void OnBeforeShow() => BeginPlayThemeReward().Forget();

    private async Task Play(Task before, List<(string Uid, SRewardThemeCard[] Cards)> packs)
    {
        waiting++;
        try
        {
            await before;
            foreach (var (uid, found) in packs) await Open(uid, found);
            if (waiting == 1) Hide();
        }
        catch (Exception e) when (e is OperationCanceledException || Dismissed)
        {
            // The window has gone.
        }
        catch (Exception e)
        {
            logger.Error("Card packs could not be shown.", e);
            Hide();
        }
        finally
        {
            waiting--;
        }
    }

    /// <summary>The cards fly out of the pack; new ones catch the light when they lie there.</summary>
    private async Task BeginPlayThemeReward()
    {
        await View.m_open.Play();
        for (var i = 0; i < cards.Count; i++)
            if (cards[i].IsNew && View.m_listCard.ItemAt(i) is SUIGoThemeCollectInfoItem cell) cell.m_gain.Play().Forget();
    }

    private async Task Open(string uid, SRewardThemeCard[] found)
    {
        cards.Clear();
        foreach (var card in found)
            if (SThemeCollectSystem.Inst.Cards.TryGetValue(card.Uid, out var known)) cards.Add(known);
        if (cards.Count == 0) return;
        View.m_cardType.SelectedIndex = Math.Clamp(SGameConfig.Inst.ThemeCollectConfig.Packages[uid]!.Lv, 1, View.m_cardType.PageCount) - 1;
        View.m_textTitle.SetKey(cards.Exists(static card => card.IsNew) ? "themecollectopen.title" : "themecollectshop.cardname");
        View.m_textInfo.Text = SLocalization.Inst.GetFormattedText("themecollectopen.info", cards.Count);
        View.m_listCard.ItemCount = cards.Count;
        collected = new TaskCompletionSource();
        if (Visibility) BeginPlayThemeReward().Forget();
        else await Show(false);
        await While(collected.Task);
    }
}
