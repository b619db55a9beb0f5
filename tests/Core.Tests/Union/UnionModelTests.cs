/*
 * Checks SUnion as it is filled from a PbUnion record: the order of its members, an update by a
 * newer record, and the help that members give each other. Each test makes its own union from
 * Record inside its own TestHost.
 */
using tern.Game;
using Tern.Pbs;

namespace Tern.Tests;

public sealed class UnionModelTests
{
    /// <summary>
    /// Builds a new message at each read, so a test can change its copy without touching the
    /// union's source.
    /// </summary>
    private static PbUnion Record => new()
    {
        UnionId = 7,
        Members =
        {
            ["a1"] = Member(1, 40, 300),
            ["a2"] = Member(2, 90, 200),
            ["a3"] = Member(3, 40, 100),
        },
        Appeals =
        {
            ["a2"] = new() { AccountId = 2, CreateAt = 10, HelpTimes = 4, Helpers = { ["a3"] = 11 } },
            ["a3"] = new() { AccountId = 3, CreateAt = 10, HelpTimes = 5 },
        },
    };

    [Fact]
    public void The_furthest_member_comes_first_then_who_joined_earlier()
    {
        using var host = new TestHost();
        // Member 2 leads with level 90; 1 and 3 are equal at 40, and 3 joined at 100, before 300.
        Assert.Equal([2, 3, 1], NewUnion().SortMembers.Select(static member => member.accountId));
    }

    [Fact]
    public void A_newer_record_keeps_the_members_who_stay()
    {
        using var host = new TestHost();
        var union = NewUnion();
        var stays = union.GetMember(1);
        var record = Record;
        record.Members.Remove("a2");
        record.Members["a1"].HelpTimes = 9;
        record.Appeals.Clear();
        union.Setup(record);
        // The same object must live on with the new numbers, or holders of the old reference would
        // see stale ones.
        Assert.Same(stays, union.GetMember(1));
        Assert.Equal((9, 2, 0), (stays!.helpTimes, union.members.Count, union.appeals.Count));
        Assert.Null(union.GetMember(2));
        // Counted again, because looking up a lost member must not add one.
        Assert.Equal(2, union.members.Count);
    }

    /// <summary>
    /// Only the first pair changes anything, from 4 to 5 helps. The last column is null where no
    /// appeal exists.
    /// </summary>
    [Theory]
    [InlineData(1, 2, 5)]
    [InlineData(3, 2, 4)] // has helped already
    [InlineData(2, 2, 4)] // the own request
    [InlineData(1, 3, 5)] // has enough
    [InlineData(1, 1, null)] // nobody asks
    public void A_life_is_given_only_where_one_is_wanted(int helper, int asker, int? helps)
    {
        using var host = new TestHost();
        var union = NewUnion();
        union.Help(helper, asker);
        Assert.Equal(helps, union.GetAppeal(asker)?.helpTimes);
        // The helper is credited only when the help counted.
        Assert.Equal((helper, asker) == (1, 2) ? 1 : 0, union.GetMember(helper)!.helpTimes);
    }

    private static SUnion NewUnion()
    {
        var union = new SUnion();
        union.Setup(Record);
        return union;
    }

    private static PbUnionMember Member(long id, int level, long joinAt) =>
        new() { AccountId = id, JoinAt = joinAt, PlayerInfo = new() { AccountId = id, WinLv = level } };
}
