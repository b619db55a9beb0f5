using SQLite;

namespace Tern.GameServer;

/// <summary>
/// Opens the present month of the calendar to everybody. Its days and chests are kept with the player, as the gifts of each day
/// are. All of these go by the device's clock, which may be wrong; among strangers they still give no more than the time since the
/// player came has had to give.
/// </summary>
internal sealed class DailyChallengeFeature : IServerFeature
{
    /// <summary>What a month holds at most. A clock that is put right opens a second one at once.</summary>
    private const int Days = 31, Chests = 4, MonthsAtOnce = 2;

    /// <summary>Around midnight, and once more where a clock is put right.</summary>
    private const int GiftsAtOnce = 3;

    public IEnumerable<ServerAnswer> Answers =>
    [
        ServerAnswer.To(SDailyChallengeEventCommands.Win, static (call, _) => Count(call, static row => row.Days++),
            static (call, _) => Has(call, static (row, days) => row.Days < MonthsIn(days) * Days)),
        ServerAnswer.To(SDailyChallengeEventCommands.ReceiveNode, static (call, _) => Count(call, static row => row.Chests++),
            static (call, _) => Has(call, static (row, days) => row.Chests < MonthsIn(days) * Chests)),
        ServerAnswer.To(SSignInEventCommands.Claim, static (call, _) => Count(call, static row => row.Gifts++),
            static (call, _) => Has(call, static (row, days) => row.Gifts < GiftsAtOnce + days)),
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
        return isLeft(Find(call), (int)((call.World.Now - call.Account.BeganAt) / STime.SEC_PER_DAY)) ? ECode.Succ : ECode.InvalidDate;
    }

    private static int MonthsIn(int days) => MonthsAtOnce + days / 28;

    private static void Count(ServerCall call, Action<ChallengeRow> count)
    {
        var row = Find(call);
        count(row);
        call.World.Database.InsertOrReplace(row);
    }

    private static ChallengeRow Find(ServerCall call) => call.World.Database.Find<ChallengeRow>(call.AccountId) ?? new ChallengeRow { AccountId = call.AccountId };
}

/// <summary>What an account has had of all calendars together, and of the gifts of each day.</summary>
[Table("challenges")]
public sealed class ChallengeRow
{
    [PrimaryKey]
    public long AccountId { get; set; }

    public int Days { get; set; }

    public int Chests { get; set; }

    public int Gifts { get; set; }
}
