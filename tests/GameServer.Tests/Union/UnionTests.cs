/*
 * Plays union commands in a game against a server whose clock the tests move, and checks what both
 * sides make of them. A command changes the player's own state at once where it can, and game.Send
 * carries it to the server. News from the union, such as neighbours who join, ask or help, arrives
 * in a fixed order: shift the clock, call union.Refresh, then game.Send. Commands that return a
 * task are finished by Answer or game.Test.Run. Some tests use Unions on the server's world
 * directly, to change something the game has not heard of yet.
 */
using tern.Game;
using Tern.GameServer;
using Tern.GameServer.People;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>Founding, joining and helping, alike for game and server, with neighbours and with other players.</summary>
public sealed class UnionTests
{
    /// <summary>
    /// Looks the player up at each use, so that no test holds on to the player of a game that is
    /// gone.
    /// </summary>
    private static SPlayer Player => SPlayer.Inst;

    private static SCommandService Commands => SCommandService.Inst;

    /// <summary>
    /// Asks for lives eight times in a row. The count of waiting lives may grow only by the helpers
    /// of the current request, and stops at 10.
    /// </summary>
    [Fact]
    public void A_union_of_the_neighbourhood_sends_lives_until_many_wait_unused()
    {
        using var game = NewGame();
        var offered = game.Test.Run(() => Commands.CmdUnionList())!.Unions;
        Assert.Equal(20, offered.Count);
        Assert.All(offered, static union => Assert.True(union.RequireLv <= 30 && union.MemberCount < union.MemberMaxCount && union.Members.Count == union.MemberCount));
        // Ids of the neighbours' unions start at 1 and follow the order of the list, hence the
        // index of id - 1. Only a busy union is sure to send the help counted below.
        Join(game, offered.First(static union => Neighbours.Unions[union.UnionId - 1].IsBusy).UnionId);
        var union = Player.Union!;
        Assert.Equal(union.memberCount, union.members.Count);

        var lives = new List<int>();
        for (var i = 0; i < 8; i++)
        {
            Assert.True(Commands.CmdUnionAppeal(union.unionId));
            // A second request is refused as long as the interval of the first is running.
            Assert.False(Commands.CmdUnionAppeal(union.unionId));
            Assert.Equal(SGameConfig.Inst.UnionHelpInterval, Player.NextHelpDuration);
            game.Send();
            // Stops 60 seconds short of the interval, so that this request is still the current
            // one when its helpers are counted. The 60 seconds at the end of the round complete
            // the interval, and the next round may ask again.
            game.Test.Clock.Shift(TimeSpan.FromSeconds(SGameConfig.Inst.UnionHelpInterval - 60));
            union.Refresh();
            game.Send();
            Assert.Same(union, Player.Union);
            lives.Add(Player.FreeLife);
            // In the first round the index is -1, which yields 0, so all lives count as new. If
            // the counts went 5, 10, 10, the third request would have to show 0 helpers.
            Assert.Equal(union.SelfAppeal!.helpTimes, lives[^1] - lives.ElementAtOrDefault(lives.Count - 2));
            game.Test.Clock.Shift(TimeSpan.FromSeconds(60));
        }
        Assert.InRange(lives[0], 1, 5);
        Assert.Equal(10, lives[^1]);
        var (key, life) = Player.FreeLifes.First();
        Assert.Contains(union.members.Values, member => member.playerInfo.Name == life.Name);
        Assert.True(Commands.CmdAccountClaimFreeLife(key));
        game.AssertSame();
        // One of the 10 waiting lives was claimed, which leaves 9.
        Assert.Equal((9, union.unionId), (Player.FreeLife, Player.Union!.unionId));
    }

    /// <summary>
    /// The wait between two requests belongs to the player and not to the union, so changing unions
    /// neither shortens nor restarts it.
    /// </summary>
    [Fact]
    public void Who_changes_the_union_takes_the_request_for_lives_along()
    {
        using var game = NewGame();
        Join(game, 1);
        Assert.True(Commands.CmdUnionAppeal(1));
        Assert.True(Commands.CmdUnionLeave(1));
        // Without a union nobody gives any.
        game.Test.Clock.Shift(TimeSpan.FromMinutes(20));
        game.Send();
        Assert.Equal(0, Player.FreeLife);
        // Picks another union that is busy, has room and admits the level 30 that NewGame gives.
        var next = Neighbours.Unions.First(static union => union.Id != 1 && union.IsBusy && union.RequireLevel <= 30 && union.Members.Count < union.Size).Id;
        Join(game, next);
        // The 20 minutes spent without a union count towards the interval, so at most the interval
        // less 1200 seconds remains.
        Assert.InRange(Player.NextHelpDuration, 1, SGameConfig.Inst.UnionHelpInterval - 20 * 60);
        Assert.False(Commands.CmdUnionAppeal(next));
        // 20 minutes have passed already, so this shift ends 5 minutes before the interval does.
        // The 5 minutes further down complete it, and only then is a new request accepted.
        game.Test.Clock.Shift(TimeSpan.FromSeconds(SGameConfig.Inst.UnionHelpInterval - 25 * 60));
        Player.Union!.Refresh();
        game.Send();
        Assert.InRange(Player.FreeLife, 1, 5);
        game.Test.Clock.Shift(TimeSpan.FromMinutes(5));
        Assert.True(Commands.CmdUnionAppeal(next));
    }

    [Fact]
    public void A_member_can_be_helped_once_and_the_help_counts()
    {
        using var game = NewGame();
        Join(game, Neighbours.Unions.First(static union => union.IsBusy && union.RequireLevel <= 30 && union.Members.Count < union.Size).Id);
        var union = Player.Union!;
        // The player asks for nothing here, so an open request has to come from a neighbour. After
        // 24 hours without one the search below throws and the test fails.
        for (var hours = 0; !union.appeals.Values.Any(static appeal => !appeal.IsFull) && hours < 24; hours++)
        {
            game.Test.Clock.Shift(TimeSpan.FromHours(1));
            union.Refresh();
            game.Send();
        }
        var appeal = union.appeals.Values.First(static appeal => !appeal.IsFull);
        var (given, weekly) = (appeal.helpTimes, union.helpTimes);
        Assert.True(Commands.CmdUnionHelp(union.unionId, appeal.accountId));
        // Helping the same request twice is refused, and so is helping oneself.
        Assert.False(Commands.CmdUnionHelp(union.unionId, appeal.accountId));
        Assert.False(Commands.CmdUnionHelp(union.unionId, Player.AccountId));
        // Both counts rise before anything is sent. The reply must then confirm them without
        // counting the help a second time.
        Assert.Equal((given + 1, 1), (appeal.helpTimes, union.GetMember(Player.AccountId)!.helpTimes));
        game.Send();
        union.Refresh();
        game.Send();
        // Checked with "greater than", since neighbours may have helped the same request in the
        // meantime.
        Assert.True(appeal.Helped(Player.AccountId) && appeal.helpTimes > given);
        Assert.True(union.GetMember(Player.AccountId)!.helpTimes == 1 && union.helpTimes > weekly);
    }

    /// <summary>
    /// Founding costs 200 coins and so does a change: 500 become 300, then 100, and the next change
    /// cannot be paid. A null answer means that the command was refused without a reply, while
    /// Success false is the refusal of the server, after which the price is back.
    /// </summary>
    [Fact]
    public void A_founder_pays_leads_and_gets_the_price_back_for_a_name_that_is_taken()
    {
        using var game = NewGame();
        Assert.Null(Create("ab"));
        // The name differs from a neighbour's only in its capitals, and still counts as taken.
        Assert.False(Create(Neighbours.Unions[0].Name.ToUpperInvariant())!.Success);
        Assert.Equal((500, null), (Player.Coins, Player.Union));
        Assert.True(Create("Spoon & Jar")!.Success);
        var union = Player.Union!;
        // The required level of 5000 that Create passes is cut to 999. In the change below, -5 is
        // raised to 1.
        Assert.Equal((300, 1, 999, true), (Player.Coins, union.memberCount, union.requireLv, union.IsLeader(Player.AccountId)));
        Assert.Null(Create("Another one"));

        Assert.True(Answer(game, Commands.CmdUnionSet(union.name, 4002, -5))!.Success);
        Assert.Null(Answer(game, Commands.CmdUnionSet(union.name, 4003, 1)));
        Assert.Equal((100, 4002, 1), (Player.Coins, union.badge, union.requireLv));

        // Neighbours find it within days; who was removed stays away.
        game.Test.Clock.Shift(TimeSpan.FromDays(2));
        union.Refresh();
        game.Send();
        Assert.InRange(union.memberCount, 5, 10);
        var member = union.members.Values.First(member => member.accountId != Player.AccountId).accountId;
        Assert.True(Commands.CmdUnionKick(union.unionId, member));
        // The leader cannot leave while others are in the union; dismissing it is the way out.
        Assert.False(Commands.CmdUnionLeave(union.unionId));
        game.Test.Clock.Shift(TimeSpan.FromDays(5));
        union.Refresh();
        game.Send();
        Assert.Null(union.GetMember(member));
        Assert.Equal(UnionLife.MostJoiners, union.memberCount);

        Assert.True(Commands.CmdUnionDismiss(union.unionId));
        Assert.Null(Player.Union);
        game.AssertSame();
        Assert.Null(Player.Union);
        Assert.Empty(game.Test.Run(() => Commands.CmdUnionFind("spoon"))!.Unions);
        // The search finds parts of a name and ignores both case and accents.
        Assert.Equal("Café Crème", game.Test.Run(() => Commands.CmdUnionFind("CAFE cr"))!.Unions.Single().Name);

        CmdResponseMessage<PbUnionCreateResponse>? Create(string name) => Answer(game, Commands.CmdUnionCreate(name, 4001, 5000));
    }

    /// <summary>
    /// The server takes the leader out without telling the game, which therefore still allows the
    /// change and pays for it. The refusal has to bring the 200 coins back.
    /// </summary>
    [Fact]
    public void Who_leads_the_union_no_more_gets_the_price_of_a_change_back()
    {
        // Just enough to found it and change it once.
        using var game = new OnlineGame(static player => (player.WinLv, player.Coins) = (30, 400));
        Assert.True(Answer(game, Commands.CmdUnionCreate("Spoon & Jar", 4001, 1))!.Success);
        new Unions(game.Server.World).Leave(Player.AccountId);
        var change = Commands.CmdUnionSet("Spoon & Jar", 4002, 1);
        // The price is gone as soon as the command is given, before the server has seen it.
        // Looking only after the answer would miss that.
        Assert.Equal(0, Player.Coins);
        Assert.False(Answer(game, change)!.Success);
        Assert.Equal(200, Player.Coins);
    }

    /// <summary>
    /// The Arabic name is refused and the Chinese one accepted. The player's own Arabic name shows
    /// as "ID:" and the account number.
    /// </summary>
    [Fact]
    public void A_name_that_nobody_can_read_is_refused_and_one_of_before_gives_way_to_a_number()
    {
        using var game = new OnlineGame(static player => (player.Name, player.WinLv, player.Coins) = ("محمد", 30, 1000));
        Assert.Null(Answer(game, Commands.CmdUnionCreate("فريق", 4001, 1)));
        Assert.True(Answer(game, Commands.CmdUnionCreate("漢字漢", 4001, 1))!.Success);
        var union = Player.Union!;
        Assert.Equal(("漢字漢", $"ID:{Player.AccountId}"), (union.name, game.Server.World.Profile(Player.AccountId)!.Name));

        // Writes the name past the command, which would refuse it, so that the server has to cope
        // with a stored one.
        game.Server.World.Database.Execute("update unions set Name = 'فريق'");
        union.Refresh();
        game.Send();
        Assert.Equal($"ID:{union.unionId}", union.name);
    }

    [Fact]
    public void Players_who_share_a_server_give_each_other_lives()
    {
        using var game = NewGame();
        var world = game.Server.World;
        var (unions, newest, other) = (new Unions(world), world.Accounts.New(), world.Accounts.New());
        Assert.True(Answer(game, Commands.CmdUnionCreate("Spoon & Jar", 4001, 1))!.Success);
        var union = Player.Union!;
        // Inside At, SPlayer.Inst is the player of the other account, so Setup and Store leave the
        // player of the running game alone.
        other.At(world.Now, world.Now, () =>
        {
            SPlayer.Inst.Setup(new PbGameData { Player = new() { AccountId = other.Id, DeleteAt = -1 } }, true);
            world.Accounts.Store(other);
            return true;
        });
        unions.Join(other.Id, unions.Find(union.unionId)!, world.Now);
        unions.Ask(other.Id, union.unionId, world.Now);
        union.Refresh();
        game.Send();
        // Who never chose a name goes by a number.
        Assert.Equal($"ID:{other.Id}", union.GetMember(other.Id)!.playerInfo.Name);
        Assert.True(Commands.CmdUnionHelp(union.unionId, other.Id));
        game.Send();
        // The life given by the founder reaches the other player only through Arrive, which adds
        // it to the waiting ones.
        Assert.Equal(1, other.At(world.Now, world.Now, () =>
        {
            unions.Arrive(SPlayer.Inst, world.Now);
            return SPlayer.Inst.FreeLife;
        }));

        // The founder goes for good: the union stays with the other, who has been there longer than the newest.
        unions.Join(newest.Id, unions.Of(other.Id)!, world.Now + 1);
        // The newest account was created before the other but joins one second later. The time of
        // joining decides who leads next, and two members remain.
        Assert.True(game.Test.Run(Commands.CmdAccountDeleteNow));
        Assert.Equal((other.Id, 2), (unions.Of(other.Id)!.Leader, unions.Members(unions.Of(other.Id)!).Count));
    }

    /// <summary>
    /// The refresh is asked for before the command to leave, so its reply may still describe the
    /// player as a member. It must not bring the union back, neither now nor after a new start.
    /// </summary>
    [Fact]
    public void A_union_that_was_left_does_not_come_back_with_an_older_reply()
    {
        using var game = NewGame();
        Join(game, 1);
        var union = Player.Union!;
        union.Refresh();
        Assert.True(Commands.CmdUnionLeave(union.unionId));
        game.Pass(1);
        Assert.Null(Player.Union);
        game.Send();
        Assert.Null(Player.Union);
        game.Start();
        Assert.Null(Player.Union);
    }

    /// <summary>
    /// The game keeps showing the union until a refresh brings the news that the server has dropped
    /// the player.
    /// </summary>
    [Fact]
    public void Whoever_was_removed_learns_it_with_the_next_look()
    {
        using var game = NewGame();
        Join(game, 1);
        new Unions(game.Server.World).Leave(Player.AccountId);
        Player.Union!.Refresh();
        game.Send();
        game.Pass(1);
        Assert.Null(Player.Union);
    }

    /// <summary>
    /// Level 30 opens the unions the tests choose from, and 500 coins pay for founding and one
    /// change with 100 left over.
    /// </summary>
    private static OnlineGame NewGame() => new(static player => (player.WinLv, player.Coins) = (30, 500));

    private static void Join(OnlineGame game, int union)
    {
        Assert.True(Answer(game, Commands.CmdUnionJoin(union))!.Success);
        Assert.Equal(union, Player.Union!.unionId);
    }

    /// <summary>
    /// The command has been given by the time this runs, as it is the argument. Send has to come
    /// first, because the task ends only when the server has replied.
    /// </summary>
    private static T Answer<T>(OnlineGame game, Task<T> asked)
    {
        game.Send();
        return game.Test.Run(() => asked);
    }
}
