namespace tern.Game;

/// <summary>A floor of the tower with its gift.</summary>
/// <param name="aInstance">The tower.</param>
/// <param name="aIndex">Counted from 0.</param>
public sealed class SLevelTimeEventInstanceNode(SLevelTimeEventInstance aInstance, int aIndex) : SGift(() => aInstance.Config.Nodes[aIndex].Rewards)
{
    public SLevelTimeEventInstance Instance { get; } = aInstance;
    public int Index { get; } = aIndex;
    public SLevelTimeNodeConfig Config => Instance.Config.Nodes[Index];
    public bool IsReached => Instance.Score >= Config.Value;
    public bool IsClaimable => IsReached && !Received;

    public static string Index2Uid(int aIndex) => $"n{aIndex + 1}";

    /// <summary>-1 for a key without a number.</summary>
    public static int Uid2Index(string aUid) => SKeyText.Number(aUid) is > -1 and var number ? number - 1 : -1;
}

/// <summary>One climb, from its joining to its settlement.</summary>
public sealed class SLevelTimeEventInstance : SOnlineEventInstance, IEventInstance<PbLevelTimeEventInstance>
{
    private readonly List<SLevelTimeEventInstanceNode> nodes = [];

    /// <summary>How high the player stands. It may pass the last floor.</summary>
    public int Score { get; private set; }

    /// <summary>How often a loss has taken the player back to the ground while this device looked on.</summary>
    public int Falls { get; private set; }
    public SLevelTimeEventConfig Config { get; } = new();
    public int TargetScore => Config.Nodes.Count == 0 ? 0 : Config.Nodes[^1].Value;

    /// <summary>One for each floor, from the lowest.</summary>
    public IReadOnlyList<SLevelTimeEventInstanceNode> Nodes
    {
        get
        {
            while (nodes.Count < Config.Nodes.Count) nodes.Add(new SLevelTimeEventInstanceNode(this, nodes.Count));
            if (nodes.Count > Config.Nodes.Count) nodes.RemoveRange(Config.Nodes.Count, nodes.Count - Config.Nodes.Count);
            return nodes;
        }
    }

    /// <summary>Gifts that wait to be taken.</summary>
    public int GainCount => Nodes.Count(static node => node.IsClaimable);

    public PbLevelTimeEventInstance PbData
    {
        get
        {
            var data = new PbLevelTimeEventInstance
            {
                Uid = Uid ?? "",
                InstanceId = InstanceId,
                AccountId = AccountId,
                Score = Score,
                BeginAt = BeginAt,
                EndAt = EndAt,
                Config = Config.PbData,
            };
            foreach (var node in Nodes) data.Nodes[SLevelTimeEventInstanceNode.Index2Uid(node.Index)] = new() { Received = node.Received };
            return data;
        }
    }

    public SLevelTimeEventInstanceNode? GetNode(int aIndex) => aIndex >= 0 && aIndex < Nodes.Count ? Nodes[aIndex] : null;

    public void AddScore(int aScore) => Score += Counted(aScore);

    /// <summary>Back to the ground; every gift can be earned again.</summary>
    public void Reset()
    {
        Score = 0;
        Falls++;
        foreach (var node in Nodes) node.Received = false;
    }

    public void Setup(PbLevelTimeEventInstance? aPbData)
    {
        if (aPbData == null) return;
        Config.Setup(aPbData.Config);
        Confirm(aPbData);
        Score = aPbData.Score;
        foreach (var (key, record) in aPbData.Nodes)
            if (GetNode(SLevelTimeEventInstanceNode.Uid2Index(key)) is { } node) node.Received = record.Received;
    }

    /// <summary>Each gift is claimed on its own floor; what was left there is gone.</summary>
    internal override void Pay(int aSalt)
    {
    }
}
