using Google.Protobuf.Reflection;

namespace tern.Game;

/// <summary>
/// What a won level is worth. Its command tells what happened in the play, and pays no more for it than a level can give. The
/// win itself always counts: settings and clocks may have changed before it arrived, and nobody shall lose a level over them.
/// </summary>
internal static class SLevelWorth
{
    private const int MostStars = 3;

    /// <summary>The things of the treasure hunt that lie in one level.</summary>
    private const int MostFound = 3;

    /// <summary>Between the opening of a level and the command that tells of it.</summary>
    private const int OpeningTakes = 10 * STime.SEC_PER_MIN;

    private static readonly EBuffId[] doublers = [EBuffId.SettleX2, EBuffId.AdSettleX2];

    private static readonly IList<FieldDescriptor> fields = PbLevelLog.Descriptor.Fields.InDeclarationOrder();

    // What a log says of gains, with the most of it. Some depend on those before them.
    private static readonly (FieldDescriptor Field, Func<PbLevelWinRequest, int> Most)[] special =
    [
        .. from row in new (string Name, Func<PbLevelWinRequest, int> Most)[]
           {
               (nameof(PbLevelLog.Stars), static _ => MostStars),
               (nameof(PbLevelLog.Coins), static win => SServerConfig.Inst.CoinsForStars(win.LevelLog.Stars)),
               (nameof(PbLevelLog.FurniturePoints), static _ => SHomeDecorationSystem.Inst.Unlocked ? 1 : 0),
               (nameof(PbLevelLog.StarTreasureChestEventScore), StarPoints),
               (nameof(PbLevelLog.ItemCollectEventScore), static win => MostFound * Points(win)),
               (nameof(PbLevelLog.WinStreakRankingEventMultiple), static _ => SWinStreakRankingEvent.Inst.NextMultiple),
               (nameof(PbLevelLog.StarRankingEventScore), StarPoints),
           }
           select (fields.Single(field => field.PropertyName == row.Name), row.Most),
    ];

    // All other events count won levels.
    private static readonly (FieldDescriptor Field, Func<PbLevelWinRequest, int> Most)[] gains =
    [
        .. special,
        .. from field in fields.Except(special.Select(static row => row.Field))
           where field.PropertyName.EndsWith("EventScore", StringComparison.Ordinal)
           select (field, (Func<PbLevelWinRequest, int>)Points),
    ];

    /// <summary>The win as it counts, without all that pays nothing. To be asked before the player has gone on.</summary>
    public static PbLevelWinRequest Of(PbLevelCode aLevel, PbLevelLog aLog)
    {
        var player = SPlayer.Inst;
        var win = new PbLevelWinRequest
        {
            LevelCode = new() { Guid = aLevel.Guid, ShowLv = player.ShowLv, SettleMultiple = Math.Clamp(aLevel.SettleMultiple, 1, MostMultiple) },
            LevelLog = new() { IsWinStreakUnlocked = aLog.IsWinStreakUnlocked && player.CheckConditions(SGameConfig.Inst.WinStreakUnlockConditions) },
        };
        foreach (var (field, most) in gains) Take(field, aLog, win.LevelLog, STester.Inst.IsTester ? int.MaxValue : most(win));
        return win;
    }

    /// <summary>What of a win counts once more: events may have ended in between.</summary>
    public static PbLevelLog Again(PbLevelLog aWon, PbLevelLog aLog)
    {
        var log = new PbLevelLog();
        foreach (var (field, _) in gains) Take(field, aLog, log, (int)field.Accessor.GetValue(aWon));
        return log;
    }

    /// <summary>Each buff doubles that ran when the level opened.</summary>
    private static int MostMultiple
    {
        get
        {
            var player = SPlayer.Inst;
            // Buffs go by the device's clock.
            var openedAt = player.LatestLevelAt + STime.NowAt() - STime.ServerNowAt() - OpeningTakes;
            return Math.Max(2 * doublers.Count(buff => player.GetBuffExpireAt(buff) is > 0 and var end && end >= openedAt), 1);
        }
    }

    private static int Points(PbLevelWinRequest win) => win.LevelCode.SettleMultiple;

    private static int StarPoints(PbLevelWinRequest win) => win.LevelLog.Stars * Points(win);

    private static void Take(FieldDescriptor field, PbLevelLog from, PbLevelLog into, int most) =>
        field.Accessor.SetValue(into, Math.Clamp((int)field.Accessor.GetValue(from), 0, most));
}
