/*
 * Runs KillRun with two seeds, and cuts one save short by hand to see its value missing from both
 * game and server.
 */
using tern.Game;

namespace Tern.Tests;

public sealed class KillTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Whoever_is_killed_at_any_moment_loses_nothing_and_gets_nothing_twice(int seed) => Assert.Equal("", KillRun.Play(seed, 15));

    [Fact]
    public void A_value_that_a_kill_has_kept_from_being_sent_is_on_neither_side()
    {
        string? copy = null;
        using (var game = new OnlineGame())
        {
            // Because of ??= only the first statement makes a copy, so later writes of the same
            // save are not in it.
            game.OnDisk = _ => copy ??= game.Copy();
            SRemoteSetting.Inst.SetInt("k", 5);
            SRemoteSetting.Inst.Save(true);
            game.OnDisk = null;
        }
        using var again = new OnlineGame(copy: copy);
        Assert.Equal(0, SRemoteSetting.Inst.GetInt("k", 0));
        again.AssertSame();
    }
}
