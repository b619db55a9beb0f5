using SQLite;

namespace Tern.GameServer;

/// <summary>
/// Opens the present month of the calendar to everybody. Its days and chests are kept with the player. It goes by the device's
/// clock, which may be wrong; among strangers it still gives no more than the time since the player came has had to give.
/// </summary>
internal sealed class DailyChallengeFeature : IServerFeature
{
    /// <summary>What a month holds at most. A clock that is put right opens a second one at once.</summary>
    private const int Days = 31, Chests = 4, MonthsAtOnce = 2;

    public IEnumerable<ServerAnswer> Answers =>
    [
        ServerAnswer.To(SDailyChallengeEventCommands.Win, static (call, _) => Count(call, static row => row.Days++),
            static (call, _) => Has(call, static (row, months) => row.Days < months * Days)),
        ServerAnswer.To(SDailyChallengeEventCommands.ReceiveNode, static (call, _) => Count(call, static row => row.Chests++),
            static (call, _) => Has(call, static (row, months) => row.Chests < months * Chests)),
    ];

    public void Open(World world) => world.Database.CreateTable<ChallengeRow>();

    public void Tell(ServerCall call, PbGameData data)
    {
        var calendar = SDailyChallengeEvent.Inst;
        var month = calendar.CurrentMonth;
        calendar.IsOpen = month.Days.Count > 0;
        if (calendar.PbSave is not { } told) return;
        told.Month.ConfirmLevelVersion = month.ConfirmLevelVersion;
        data.DailyChallengeEvent = told;
    }

    public void Leave(ServerCall call) => call.World.Database.Delete<ChallengeRow>(call.AccountId);

    private static ECode Has(ServerCall call, Func<ChallengeRow, int, bool> isLeft)
    {
        if (!call.World.Settings.IsShared) return ECode.Succ;
        var months = MonthsAtOnce + (int)((call.World.Now - call.Account.BeganAt) / (28 * STime.SEC_PER_DAY));
        return isLeft(Find(call), months) ? ECode.Succ : ECode.InvalidDate;
    }

    private static void Count(ServerCall call, Action<ChallengeRow> count)
    {
        var row = Find(call);
        count(row);
        call.World.Database.InsertOrReplace(row);
    }

    private static ChallengeRow Find(ServerCall call) => call.World.Database.Find<ChallengeRow>(call.AccountId) ?? new ChallengeRow { AccountId = call.AccountId };
}

/// <summary>What an account has had of all calendars together.</summary>
[Table("challenges")]
public sealed class ChallengeRow
{
    [PrimaryKey]
    public long AccountId { get; set; }

    public int Days { get; set; }

    public int Chests { get; set; }
}
