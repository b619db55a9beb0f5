namespace tern.Game;

/// <summary>How a booster can be taken into the next level.</summary>
public enum EBoosterState
{
    /// <summary>It comes with a later level.</summary>
    Locked,

    /// <summary>The player meets it for the first time, as a gift.</summary>
    Gift,

    /// <summary>It comes along for nothing while a buff runs.</summary>
    Limitless,

    /// <summary>None is left: it can be bought.</summary>
    None,

    Owned,
}

/// <summary>A booster that the player picks before a level: its item, the buff that makes it free, and its first level.</summary>
public sealed record SBoosterSlot(EItemId Item, EBuffId Buff, Func<SGuideConditionConfig, int> FirstLevel)
{
    public static readonly SBoosterSlot CardChange = new(EItemId.InitCardChange, EBuffId.InitCardChangeLimitless, static levels => levels.InitCardChangeOpenLv);
    public static readonly SBoosterSlot TimeAdd = new(EItemId.InitTimeAdd, EBuffId.InitTimeAddLimitless, static levels => levels.InitTimeAddOpenLv);

    public int OpenLv => FirstLevel(SServerConfig.Inst.GuideConditionConfig);

    public int Owned => Math.Max(SPlayer.Inst.Items[SItemDictionary.Id2Uid(Item)], 0);

    /// <summary>Seconds for which the buff still runs.</summary>
    public int BuffLeft => (int)(SPlayer.Inst.GetBuffExpireAt(Buff) - STime.NowAt());

    /// <param name="aLevel">The shown number of the level that is about to be played.</param>
    /// <param name="aKnown">The player has met this booster before.</param>
    public EBoosterState StateAt(int aLevel, bool aKnown) =>
        aLevel < OpenLv ? EBoosterState.Locked
        : aLevel == OpenLv && !aKnown ? EBoosterState.Gift
        : SPlayer.Inst.IsBuffActivate(Buff) ? EBoosterState.Limitless
        : Owned < 1 ? EBoosterState.None
        : EBoosterState.Owned;
}

/// <summary>What the player takes into a level.</summary>
/// <param name="CardChange">Goods are changed before it starts.</param>
/// <param name="TimeAdd">More time.</param>
/// <param name="Ad">An ad was watched: one of each booster comes on top and costs none.</param>
public readonly record struct SLevelBaggage(bool CardChange = false, bool TimeAdd = false, bool Ad = false)
{
    public void PackInto(SPlayLevel aLevel)
    {
        // Challenges are played as they are.
        if (aLevel.IsChallenge) return;
        aLevel.EventCard = SPlayerFeatures.CollectedCard is { Length: > 0 } card ? SGameConfig.Inst.FindCard(card) : null;
        aLevel.InitItems.Clear();
        aLevel.InitAdItems.Clear();
        if (CardChange) aLevel.AddInitItem(EItemId.InitCardChange, 1);
        if (TimeAdd) aLevel.AddInitItem(EItemId.InitTimeAdd, 1);
        if (!Ad) return;
        aLevel.AddInitAdItem(EItemId.InitCardChange, 1);
        aLevel.AddInitAdItem(EItemId.InitTimeAdd, 1);
    }
}
