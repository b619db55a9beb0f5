/*
 * Plays DriftRun with fixed seeds and asks for an empty report; odd seeds begin at level 12, even
 * ones at 50.
 */
using Quill.Common;
using tern.Game;

namespace Tern.Tests;

public sealed class DriftTests
{
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(4, true)]
    public void Game_and_server_agree_whatever_happens_on_the_way(int seed, bool shared) => Assert.Equal("", DriftRun.Play(seed, 120, shared: shared));

    /// <summary>Or nobody could look into a difference that a long run has found.</summary>
    [Fact]
    public void The_same_seed_brings_the_same_run()
    {
        Assert.Equal(Record(), Record());

        static List<string> Record()
        {
            var run = new List<string>();
            // The callback runs before the looks at plays 40 and 80, so each entry shows the
            // player as that play left them.
            DriftRun.Play(3, 80, play => run.Add($"{play} at {STime.NowAt()}: {SPlayer.Inst.PbData}"));
            return run;
        }
    }
}
