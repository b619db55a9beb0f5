namespace Tern.Tests;

public sealed class KillTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Whoever_is_killed_at_any_moment_loses_nothing_and_gets_nothing_twice(int seed) => Assert.Equal("", KillRun.Play(seed, 15));
}
