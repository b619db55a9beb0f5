namespace Tern.Trials;

/// <summary>What a player does with whom a level is getting the better.</summary>
public interface ITrialHelp
{
    /// <summary>Time runs short, for the first time in this play.</summary>
    Task Hurry(SGame aGame);

    /// <summary>The time is up, or no slot is free. False when the player leaves it at that.</summary>
    Task<bool> GoOn(SGame aGame);
}

/// <summary>A freeze and a hammer that cost nothing.</summary>
internal sealed class TrialGifts : ITrialHelp
{
    public async Task Hurry(SGame aGame)
    {
        await aGame.UseItemGameTimeLock();
        await aGame.UseItemGameCardRemove();
    }

    public Task<bool> GoOn(SGame aGame) => Task.FromResult(false);
}
