using Google.Protobuf;
using Google.Protobuf.Collections;

namespace tern.Game;

/// <summary>An extra level that waits in the player's pool.</summary>
public sealed class SPlayerExtendLevel(string aLevelNumber, int aDifficulty)
{
    public string LevelNumber { get; } = aLevelNumber;
    public int Difficulty { get; } = aDifficulty;

    public static SPlayerExtendLevel Parse(PbPlayerExtendLevel aPbData) => new(aPbData.LevelNumber, aPbData.Difficulty);

    public PbPlayerExtendLevel PbSave() => new() { LevelNumber = LevelNumber, Difficulty = Difficulty };

    public bool IsExist() => SGameConfig.LevelExists(LevelNumber);
}

/// <summary>
/// Extra levels in a random order for each difficulty: every one is played before any comes again. Kept in a file of its
/// own, which outlives a change of the account.
/// </summary>
public sealed class SPlayerExtendLevelPool
{
    private const string SaveName = "levelPool.dat";

    public SPool<SPlayerExtendLevel> normalLevels { get; } = [];
    public SPool<SPlayerExtendLevel> hardLevels { get; } = [];
    public SPool<SPlayerExtendLevel> veryHardLevels { get; } = [];

    /// <summary>The queues changed in this run: every save writes them.</summary>
    public bool Modify { get; private set; }

    /// <summary>The level at that place of the player's sequence, which stays in the pool; none when no layout is there.</summary>
    public SPlayerExtendLevel? Get(int aIndex)
    {
        var queue = QueueAt(aIndex);
        if (queue.Count == 0)
            Refill(queue);
        return queue.FirstOrDefault();
    }

    /// <summary>Takes the played level out.</summary>
    public void Complete(int aIndex)
    {
        QueueAt(aIndex).Dequeue();
        Modify = true;
    }

    public PbPlayerExtendLevelPoolSave PbSave() => new()
    {
        NormalLevels = { normalLevels.Select(level => level.PbSave()) },
        HardLevels = { hardLevels.Select(level => level.PbSave()) },
        VeryHardLevels = { veryHardLevels.Select(level => level.PbSave()) },
    };

    public void Setup(PbPlayerExtendLevelPoolSave aPbData)
    {
        Append(normalLevels, aPbData.NormalLevels);
        Append(hardLevels, aPbData.HardLevels);
        Append(veryHardLevels, aPbData.VeryHardLevels);
    }

    public void Save()
    {
        if (Modify)
            SStorage.Inst.SaveFile(SaveName, PbSave().ToByteArray());
    }

    public void Load()
    {
        if (SStoredMessage.Load(PbPlayerExtendLevelPoolSave.Parser, SaveName) is { } stored)
            Setup(stored);
    }

    // Of twenty levels one is very hard and three are hard.
    private SPool<SPlayerExtendLevel> QueueAt(int index) =>
        index % 20 == 19 ? veryHardLevels : index % 5 == 4 ? hardLevels : normalLevels;

    private void Refill(SPool<SPlayerExtendLevel> queue)
    {
        var package = SGameConfig.Inst.ExtendPackage;
        var (configs, difficulty) = queue == veryHardLevels ? (package.veryHardLevels, ELevelDifficulty.VeryHard)
            : queue == hardLevels ? (package.hardLevels, ELevelDifficulty.Hard)
            : (package.normalLevels, ELevelDifficulty.Normal);
        var levels = configs.Select(config => new SPlayerExtendLevel(config.number, (int)difficulty)).Where(level => level.IsExist());
        queue.AddRange(SRand.DisorderItems(levels.ToList()));
        Modify = true;
    }

    private static void Append(SPool<SPlayerExtendLevel> queue, RepeatedField<PbPlayerExtendLevel> levels) =>
        queue.AddRange(levels.Select(SPlayerExtendLevel.Parse));
}
