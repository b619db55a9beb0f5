namespace tern.Game;

/// <summary>One design level with a layout for each difficulty.</summary>
public sealed class SGroupLevelConfig(string aGroup = "")
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SGroupLevelConfig));

    /// <summary>The place in its group, counted from 1.</summary>
    public int id { get; private set; }
    public string uid { get; private set; } = "";

    /// <summary>Level numbers by difficulty: normal, hard, very hard.</summary>
    public List<string> diffcs { get; private set; } = [];

    /// <summary>An <see cref="ELevelDifficulty"/>; Auto follows the player.</summary>
    public int defDiffc { get; private set; }
    public string group { get; } = aGroup;

    public void Setup(PbGroupLevelConfig aPbData) => (id, uid, diffcs, defDiffc) = (aPbData.Id, aPbData.Uid, [.. aPbData.Diffcs], aPbData.DefDiffc);

    /// <summary>Whether a layout is there for at least one difficulty.</summary>
    public bool IsPlayable() => diffcs.Exists(SGameConfig.LevelExists);

    /// <summary>Whether every layout that it names is there.</summary>
    public bool IsExist()
    {
        if (diffcs.FirstOrDefault(number => number.Length > 0 && !SGameConfig.LevelExists(number)) is not { } missing)
            return true;
        logger.ErrorFormat("group: {0}, id = {1}, levelPath: {2} is not exist", group, id, $"levels/{missing}.dat");
        return false;
    }
}

/// <summary>The design levels of one group of players.</summary>
public sealed class SGroupConfig
{
    public string uid { get; private set; } = "";
    public List<SGroupLevelConfig> levels { get; private set; } = [];

    /// <summary>Loop levels of its own, none when the group shares those of the game.</summary>
    public SLoopLevelPackage? LoopLevelPackage { get; private set; }

    public int MaxLevelId => levels.Select(level => level.id).Append(0).Max();

    public SGroupLevelConfig? FindLevel(int aId) => levels.Find(level => level.id == aId);

    public void Setup(PbGroupConfig aPbData)
    {
        uid = aPbData.Uid;
        levels = [];
        foreach (var pb in aPbData.Levels)
        {
            var level = new SGroupLevelConfig(uid);
            level.Setup(pb);
            levels.Add(level);
        }
        if (aPbData.LoopLevelPackage is { Levels.Count: > 0 } loop)
            (LoopLevelPackage = new()).Setup(loop);
    }
}

/// <summary>The groups by name. One that a newer configuration leaves out stays.</summary>
public sealed class SGroupPackage
{
    public SDictionary<string, SGroupConfig> groups { get; } = [];

    /// <summary>The group of that name, else "g0".</summary>
    public SGroupConfig? FindGroup(string aGroup) => groups.GetValueOrDefault(aGroup) ?? groups.GetValueOrDefault("g0");

    public void Setup(PbGroupPackage? aPbData)
    {
        foreach (var (name, pb) in aPbData?.Groups ?? [])
        {
            if (!groups.TryGetValue(name, out var group))
                groups[name] = group = new SGroupConfig();
            group!.Setup(pb);
        }
    }
}

/// <summary>A level played in a cycle once the design levels are done.</summary>
public sealed class SLoopLevelConfig(int aId)
{
    /// <summary>The place in the cycle, counted from 1.</summary>
    public int id { get; } = aId;
    public string number { get; private set; } = "";
    public ELevelDifficulty difficulty { get; private set; }

    public bool IsExist() => SGameConfig.LevelExists(number);

    public void Setup(PbLoopLevelConfig aPbData) => (number, difficulty) = (aPbData.LevelNumber, (ELevelDifficulty)aPbData.Difficulty);
}

public sealed class SLoopLevelPackage
{
    public List<SLoopLevelConfig> levels { get; } = [];

    /// <summary>The level at that turn of the cycle, or the next one whose layout is there.</summary>
    public SLoopLevelConfig? FindLevel(int aLevelId)
    {
        for (var i = 0; i < levels.Count; i++)
        {
            var level = levels[(Math.Max(aLevelId, 1) - 1 + i) % levels.Count];
            if (level.IsExist())
                return level;
        }
        return null;
    }

    public void Setup(PbLoopPackage? aPbData)
    {
        if (aPbData is null)
            return;
        levels.Clear();
        foreach (var pb in aPbData.Levels)
        {
            var level = new SLoopLevelConfig(levels.Count + 1);
            level.Setup(pb);
            levels.Add(level);
        }
    }
}

public sealed class SExtendLevelConfig : IConfigRecord<PbExtendLevelConfig>
{
    public string number { get; private set; } = "";

    public bool IsExist() => SGameConfig.LevelExists(number);

    public void Setup(PbExtendLevelConfig aPbData) => number = aPbData.LevelNumber;
}

/// <summary>Extra levels by difficulty.</summary>
public sealed class SExtendPackage
{
    public List<SExtendLevelConfig> normalLevels { get; } = [];
    public List<SExtendLevelConfig> hardLevels { get; } = [];
    public List<SExtendLevelConfig> veryHardLevels { get; } = [];

    public void Setup(PbExtendPackage? aPbData)
    {
        if (aPbData is null)
            return;
        SRecords.Refill(normalLevels, aPbData.NormalLevels);
        SRecords.Refill(hardLevels, aPbData.HardLevels);
        SRecords.Refill(veryHardLevels, aPbData.VeryHardLevels);
    }
}

/// <summary>Styles for one design level.</summary>
public sealed class SDesignLevelConfig : IConfigRecord<PbDesignLevelConfig>
{
    public List<string> UsableCardStyles { get; private set; } = [];

    public void Setup(PbDesignLevelConfig aPbData) => UsableCardStyles = [.. aPbData.UsableCardStyles.Distinct()];
}
