using SQLite;

namespace tern.Game;

/// <summary>How a level went so far on this device.</summary>
[Table("levelRecords")]
public sealed class SLevelRecord
{
    /// <summary>The number of a design level, or the layout of an extend or loop level.</summary>
    [PrimaryKey]
    public string Id { get; set; } = "";
    public int Difficulty { get; set; }

    /// <summary>Plays, won or lost.</summary>
    public int Times { get; set; }
    public int LossTimes { get; set; }

    /// <summary>How much the player struggled for the last win, earlier plays included.</summary>
    public int Score { get; set; }
}

/// <summary>Keeps a record of each played level in the server's database.</summary>
public sealed class SLevelRecordMgr : SSingleton<SLevelRecordMgr>
{
    private const int ScorePerPlay = 5;

    private static SDatabase Database => SServer.Inst.DBGame;

    /// <summary>The mean score of the latest won levels.</summary>
    public int AverageScore
    {
        get
        {
            var scores = new List<int>();
            var window = Math.Max(SServerConfig.Inst.LevelScoreAverage, 1);
            for (var lv = SPlayer.Inst.Lv; lv >= 1 && scores.Count < window; lv--)
            {
                if (Find(lv) is { } record)
                    scores.Add(record.Score);
            }
            return scores.Count == 0 ? 0 : (int)(scores.Sum(static score => (long)score) / scores.Count);
        }
    }

    /// <summary>Records a finished play; none for kinds that have no record.</summary>
    public SLevelRecord? LogLevel(SPlayLevel aLevel, SLevelLog aLog, bool aWin)
    {
        var key = aLevel.Type switch
        {
            EPlayLevelType.Design => $"{aLevel.Id}",
            EPlayLevelType.Extend or EPlayLevelType.Loop => aLevel.LevelNumber,
            _ => null,
        };
        if (key is null)
            return null;
        var record = GetLevelRecord(key);
        record.Difficulty = aLevel.Difficulty;
        if (aWin)
            record.Score = aLog.Score + ScorePerPlay * record.Times;
        else
            record.LossTimes++;
        record.Times++;
        Save(record);
        return record;
    }

    public SLevelRecord? Find(int aId) => Find($"{aId}");
    public SLevelRecord? Find(string aId) => Database.Find<SLevelRecord>(aId);

    /// <summary>The stored record, or an empty one that is not stored yet.</summary>
    public SLevelRecord GetLevelRecord(int aId) => GetLevelRecord($"{aId}");
    public SLevelRecord GetLevelRecord(string aId) => Find(aId) ?? new SLevelRecord { Id = aId };

    /// <summary>A failure is logged, and play goes on.</summary>
    public void Save(SLevelRecord aLevelRecord)
    {
        var work = "Update";
        var rows = 0;
        try
        {
            rows = Database.Update(aLevelRecord);
            if (rows == 0)
            {
                work = "Insert";
                rows = Database.Insert(aLevelRecord);
            }
        }
        catch (SQLiteException error)
        {
            logger.Error(error.Message);
        }
        if (rows > 0)
            logger.DebugFormat("Level Record {0} {1} Successd", aLevelRecord.Id, work);
        else
            logger.ErrorFormat("Level Record {0} {1} Failed", aLevelRecord.Id, work);
    }

    public static void Reset() => Database.Clear<SLevelRecord>();

    protected override void onInit() => Database.CreateTable<SLevelRecord>();
}
