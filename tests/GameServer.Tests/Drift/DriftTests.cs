namespace Tern.Tests;

public sealed class DriftTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Game_and_server_agree_whatever_happens_on_the_way(int seed) => Assert.Equal("", DriftRun.Play(seed, 120));
}
