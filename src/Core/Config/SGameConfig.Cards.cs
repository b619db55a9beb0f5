using Google.Protobuf.Collections;

namespace tern.Game;

// The goods, and the random choice of those that a level shows.
public sealed partial class SGameConfig
{
    /// <summary>Up to <paramref name="aCount"/> different cards of a group that the wall accepts, in the group's order.</summary>
    public List<SCardConfig> RandGroupCards(string aWallUid, string aGroup, int aCount)
    {
        if (aCount < 1 || FindGroup(aGroup) is not { } group)
            return [];
        var wall = SServerConfig.Inst.EnableWallCardStyleFilter ? FindWall(aWallUid) : null;
        var candidates = group.Cards.Where(card => wall?.IsUsable(card.name) ?? true).DistinctBy(card => card.name).ToList();
        return [.. SRand.ChoiceMany(aCount, candidates)];
    }

    /// <summary>
    /// Cards spread over the style groups as evenly as possible: goods of one group look alike, so a level takes a second
    /// of a group only when every group has given one. Gives fewer when the groups hold no more.
    /// </summary>
    public List<SCardConfig> RandCardsFromStyleGroup(int aCount)
    {
        var result = new List<SCardConfig>();
        var queues = CardStyleGroupConfigs.Select(group => SRand.DisorderItems(group.CardStyles)).Where(queue => queue.Count > 0).ToList();
        queues = SRand.DisorderItems(queues);
        var (depth, left) = (0, aCount);
        for (; queues.Count > 0 && left >= queues.Count; depth++)
        {
            Take(queues);
            left -= queues.Count;
            queues = SRand.DisorderItems(queues.Where(queue => queue.Count > depth + 1).ToList());
        }
        if (left > 0 && queues.Count > 0)
            Take(SRand.ChoiceMany(left, queues));
        return result;

        void Take(IEnumerable<List<string>> from) => result.AddRange(from.Select(queue => FindCard(queue[depth])).OfType<SCardConfig>());
    }

    private void SetupCards(RepeatedField<PbCardConfig> aCards)
    {
        Cards.Clear();
        CardGroups.Clear();
        foreach (var pb in aCards)
        {
            if (!Cards.TryGetValue(pb.Name, out var card))
                Cards[pb.Name] = card = new SCardConfig();
            card.Setup(pb);
            if (!CardGroups.TryGetValue(pb.Group, out var group))
                CardGroups[pb.Group] = group = new SCardGroupConfig(pb.Group);
            group.AddCard(card);
        }
    }
}
