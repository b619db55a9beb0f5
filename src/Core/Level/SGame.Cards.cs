/*
 * Carries out two items that work on whole sets of three. RemoveSet goes round once per set:
 * FindCard3 picks a style, its nearest cards leave the board or the pools, and OnMatchOne receives
 * them as a match; back rows and the pool follow once, after the last round. StyleChange takes
 * nothing away: it draws the styles to change, gathers their cards from the front rows, then the
 * back rows, then the waiting pool, and returns them with the styles they may get. Both need a
 * style's id to be its index in CardStyles and a card's id its index in Cards.
 */
using System.Numerics;

namespace tern.Game;

// The items that take whole sets: off the board, or into another style.
public sealed partial class SGame
{
    /// <summary>Takes sets of three off the board as if the player had matched them.</summary>
    private async Task<bool> RemoveSet(int aSetNum)
    {
        var removed = false;
        for (var i = 0; i < aSetNum; i++)
        {
            var styleId = FindCard3();
            // A round without a style is skipped and does not end the loop; one successful round
            // is enough for the method to return true.
            if (styleId < 0) continue;
            var style = CardStyles[styleId];
            var have = style.Count;
            var found = style.NearestCards(3);
            if (found.Count == 0) continue;
            Stage.PlaySound(EEffSoundId.GameCardRemoveInOrOut);
            if (found.Count < 3)
                logger.ErrorFormat("道具移除卡牌时, 未找满3张卡. StyleId={0}({1}), FindCount={2}), HaveCount={3}", style.cardStyle, styleId,
                    found.Count, have);
            removed = true;
            var position = Vector3.Zero;
            var cards = new List<SCard>(3);
            var porters = new List<Task>(3);
            foreach (var id in found)
            {
                var card = Cards[id];
                cards.Add(card);
                card.IsMatching = true;
                // A card that is not shown still counts in the pools, so it is taken out of them
                // here; it has nothing to animate.
                if (!card.IsShow)
                {
                    RemovePoolCard(card);
                    card.ToRemove();
                    continue;
                }
                var slot = card.Slot;
                // The last shown card decides where the match is reported; if none was shown, the
                // position stays zero.
                position = card.CardCtl?.Position ?? card.BoxCtl!.getSlotFrontPos(card.SlotId);
                card.ToRemove();
                porters.Add(Show(Stage.PlayToRemove(card)));
                slot?.OnMatched();
            }
            OnCardChange();
            await InPlay(Task.WhenAll(porters));
            OnMatchOne(position, cards, false);
        }
        if (!removed) return false;
        await InPlay(TryBack2Front());
        UpdateCardPool();
        return true;
    }

    /// <summary>Chooses sets to change, and the styles that they may get.</summary>
    private SCardStyleChangeResult StyleChange(int aSetNum)
    {
        var styles = CardStyles.FindAll(style => !style.IsEventStyle);
        var candidates = styles.FindAll(style => style.FrontCount >= 1);
        if (candidates.Count < aSetNum) AddNew(style => style.BackCount >= 1);
        // A style with much on show may be drawn more than once. Three sets on show give Max(3, 2)
        // - 1 = 2 extra entries; each draw adds 3 to its wanted cards.
        if (candidates.Count < aSetNum)
            foreach (var style in styles.Where(style => style.ShowCount >= 6))
                for (var more = Math.Max(style.ShowSetsCount, 2) - 1; more > 0; more--) candidates.Add(style);
        if (candidates.Count < aSetNum) AddNew(style => style.PoolCount >= 3);

        var wanted = new Dictionary<SCardStyle, int>();
        foreach (var style in SRand.ChoiceMany(aSetNum, candidates)) wanted[style] = wanted.GetValueOrDefault(style) + 3;

        var result = new SCardStyleChangeResult();
        var spare = new SPool<SCard>();
        Pick(style => style.Fronts);
        Pick(style => style.Backs);
        foreach (var style in wanted.Keys.ToArray())
            for (; wanted[style] > 0; wanted[style]--) Fetch(style);

        // The counts in wanted have run down to zero, but the keys remain, so the styles being
        // changed are not offered. If that leaves none, the whole list is used, without the event
        // style.
        var own = CardStyles.Take(LevelConfig.styleCount).Where(style => !wanted.ContainsKey(style)).ToList();
        result.UseableStyles.AddRange((own.Count > 0 ? own : CardStyles).Where(style => style != EventCardStyle));
        return result;

        // ToArray finishes the query first, because it reads the same list that AddRange extends.
        void AddNew(Predicate<SCardStyle> aMatch) =>
            candidates.AddRange(styles.Where(style => aMatch(style) && !candidates.Contains(style)).ToArray());

        void Pick(Func<SCardStyle, SPool<int>> aRow)
        {
            foreach (var style in styles)
            {
                foreach (var id in aRow(style))
                {
                    // Cards beyond the wanted number go to spare too, even those of a chosen
                    // style.
                    if (wanted.GetValueOrDefault(style) < 1)
                    {
                        spare.Enqueue(Cards[id]);
                        continue;
                    }
                    result.SelectCards.Enqueue(Cards[id]);
                    wanted[style]--;
                }
            }
        }

        // A missing card waits in the pool: it changes places with one on the board, if there is one to spare.
        void Fetch(SCardStyle aStyle)
        {
            if (PrepareCardPool.GetNearestCard(aStyle.id, result.SelectCards) is not { } waiting) return;
            if (spare.Dequeue() is not { } shown)
            {
                result.SelectCards.Enqueue(waiting);
                return;
            }
            // The board card takes on the wanted style and is selected in place of the waiting
            // one, whose new style the pool must then be told.
            shown.SwapCardStyle(waiting);
            SetPoolCardStyle(waiting);
            result.SelectCards.Enqueue(shown);
        }
    }
}
