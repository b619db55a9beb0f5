namespace tern.Game;

/// <summary>What the player would lose by ending the running level without a win.</summary>
public static class SLevelStakes
{
    /// <summary>The level's own gains.</summary>
    public static List<SReward> OfLevel(SGame aGame)
    {
        var multiple = aGame.PlayLevel!.SettleMultiple;
        return Worth(
            new SRewardEventScore(EEventId.OnlineStarRanking, SLevelSettlement.IsTaking(EEventId.LocalStarTreasureChest) ? aGame.Stars * multiple : 0),
            new SRewardCoin(aGame.Coins * multiple),
            new SRewardCollectEventItem(SPlayerFeatures.CollectedKind, aGame.CollectCount));
    }

    /// <summary>What the win would count in the events.</summary>
    public static List<SReward> OfEvents()
    {
        var points = SPlayer.Inst.IsBuffActivate(EBuffId.SettleX2) ? 2 : 1;
        return Worth(Point(EEventId.OnlineLevelRace), Point(EEventId.OnlinePassEvent));

        SRewardEventScore Point(EEventId id) => new(id, SLevelSettlement.IsTaking(id) ? points : 0);
    }

    private static List<SReward> Worth(params SReward[] rewards) => [.. rewards.Where(static reward => reward.Amount > 0)];
}
