namespace tern.Game;

/// <summary>What is wrong with a layout.</summary>
public static class SLevelCheck
{
    /// <summary>Faults with which no level can be played: such a file counts as missing.</summary>
    public static IEnumerable<string> Breaks(PbLevelConfig aLevel)
    {
        var boxes = aLevel.Boxes;
        if (aLevel.Version == null)
            yield return "it has no version";
        if (aLevel.Wall == null)
            yield return "it has no wall";
        if (boxes.Count == 0)
            yield return "it has no boxes";
        if (boxes.Any(static box => !float.IsFinite(box.X + box.Y + box.MoveSpeed + box.MinFrontier + box.MaxFrontier)))
            yield return "a box has no place or way that can be measured";
        if (aLevel.BoxLocks.Count > boxes.Count(static box => box.Cols == 3))
            yield return $"it has {aLevel.BoxLocks.Count} locks and fewer boxes for them";
        if (Cards(aLevel).Any(card => card.StyleUid < 0 || card.StyleUid >= aLevel.CardStyles.Count))
            yield return $"a card has none of the {aLevel.CardStyles.Count} styles";
    }

    /// <summary>All that a level of ours must not have.</summary>
    public static IEnumerable<string> Faults(PbLevelConfig aLevel)
    {
        var breaks = Breaks(aLevel).ToList();
        // What follows counts on boxes, cards and styles that are there.
        return breaks.Count > 0 ? breaks : Slips(aLevel);
    }

    private static IEnumerable<string> Slips(PbLevelConfig aLevel)
    {
        var config = new SLevelConfig();
        config.Setup(aLevel);
        if (!Cards(aLevel).Any())
            yield return "it has no cards";
        if (aLevel.Boxes.Any(static box => box.Cols is not (1 or 3)))
            yield return "a box has neither one nor three columns";
        if (!(aLevel.Duration > aLevel.Star3Time && aLevel.Star3Time > aLevel.Star2Time && aLevel.Star2Time > 0))
            yield return "the times of the stars do not follow one another";
        if (aLevel is not { DataVersion: 1, CardPoolVersion: "v3" })
            yield return "the cards are listed in an old form";
        if (aLevel.StyleCount != aLevel.CardStyles.Count)
            yield return $"it counts {aLevel.StyleCount} styles and lists {aLevel.CardStyles.Count}";
        foreach (var style in Cards(aLevel).CountBy(static card => card.StyleUid).Where(static style => style.Value % 3 != 0))
            yield return $"{style.Value} cards of style {style.Key} make no whole sets";
        if (aLevel.InitCards.Count != config.ShowCardCount)
            yield return $"{aLevel.InitCards.Count} cards for {config.ShowCardCount} slots of the first deal";
        if (!aLevel.PoolCards.Select(static card => card.StyleUid).Order().SequenceEqual(Cards(aLevel).Select(static card => card.StyleUid).Order()))
            yield return "the list of all cards is not that of the dealt ones";
        if (config.PreparrCardCount > aLevel.PrepareCards.Count)
            yield return $"{config.PreparrCardCount} cards are kept in stock, but only {aLevel.PrepareCards.Count} wait";
        var openSlots = 2 * (config.FrontBox3Count - aLevel.BoxLocks.Count);
        if (aLevel.FrontVacantCount < 1 || aLevel.FrontVacantCount > openSlots)
            yield return $"{aLevel.FrontVacantCount} free slots, but the open boxes have 1 to {openSlots}";
        if (aLevel.VacantEvents.Any(static gap => gap.Vacant is < 1 or > 2))
            yield return "a gap leaves a back row with no or all of its slots";
        if (aLevel.Boxes.Any(static box => (box.MoveOrientation != 0 || box.Behavior == (int)EBoxBehavior.Freeze) && box.SupplyTimes == 0))
            yield return "a moving or cold box is never refilled";
        if (aLevel.GenAtRuntime && !aLevel.Boxes.Any(static box => box is { Cols: 3, HasBack: true, MoveOrientation: 0, Behavior: not (int)EBoxBehavior.Freeze }))
            yield return "no standing box takes the last cards in";
    }

    private static IEnumerable<PbLevelPoolCard> Cards(PbLevelConfig aLevel) =>
        aLevel.DataVersion < 1 ? aLevel.PoolCards : aLevel.InitCards.Concat(aLevel.PrepareCards);
}
