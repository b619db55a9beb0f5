/*
 * Collects stars towards a chain of chests, on top of the counter and index inherited from
 * SChainEvent. Score writes the stars of a win into the level log, and Win later adds what the log
 * holds, so Score has to come first. Claim sends a command, and both ways of loading end in the
 * same private Setup.
 */
namespace tern.Game;

/// <summary>Stars to collect, and what lies in the chest.</summary>
public sealed class SStarTreasureChest(SStarTreasureChestConfig aConfig) : SChainStep(aConfig.TargetStars, aConfig.Rewards);

/// <summary>Chests that open for stars, however they were earned in levels.</summary>
public sealed class SStarTreasureChestEvent : SChainEvent<SStarTreasureChestEvent>
{
    private static SStarTreasureChestEventConfig Config => SGameConfig.Inst.StarTreasureChestEventConfig;

    /// <summary>Stars that no chest has used yet.</summary>
    public int Stars => Count;

    public SChainStep? CurrentStarTreasureChest => Current;

    public override List<SCondition> Conditions => Config.Conditions;

    public override EEventId EventId => EEventId.LocalStarTreasureChest;

    protected override ECode NotReached => ECode.NotCompleted;

    /// <summary>
    /// Stars are multiplied before they are logged: 3 stars with Multiple 2 give 6, and an inactive
    /// event gives 0.
    /// </summary>
    public override void Score(SLevelWin aWin, SLevelLog aLog) => aLog.StarTreasureChestEventScore = IsActivate() ? aWin.Stars * aWin.Multiple : 0;

    public override int Win(PbLevelCode aLevel, PbLevelLog aLog) => Add(aLog.StarTreasureChestEventScore);

    public int GetIsCanGainBoxCount() => GainCount;

    public override bool Claim(bool aAdModel) => SCommandService.Inst.CmdStarTreasureChestEventClaim(
        CurrentIndex, aAdModel ? 2 : 1, SRewardPackage.NewSalt);

    public override void Save(PbSave aSave) => aSave.StarTreasureChestEventSave = new() { Stars = Stars, CurrentIndex = CurrentIndex };

    public override void Load(PbSave aSave) => Setup(aSave.StarTreasureChestEventSave);

    public override void Setup(PbGameData aPbData) => Setup(aPbData.StarTreasureChestEvent);

    protected override IEnumerable<SChainStep> Configured => Config.StarTreasureChests.Select(static chest => new SStarTreasureChest(chest));

    private void Setup(PbStarTreasureChestEventSave? aPbData)
    {
        // Without stored data the present stars and index stay as they are.
        if (aPbData != null) (Count, CurrentIndex) = (aPbData.Stars, aPbData.CurrentIndex);
    }
}
