namespace tern.Game;

// The wall behind the board. It also limits the goods that may be drawn, from the next deal on.
public sealed partial class SGame
{
    public Task SwitchWall() => Stage.SwitchWall(WallConfig, LevelConfig.wall.pos);

    /// <summary>Shows the next of the game's walls, for testers.</summary>
    public async Task NextWall()
    {
        if (SGameConfig.Inst.NextWall(WallConfig?.uid ?? "") is not { } next) return;
        WallConfig = next;
        await SwitchWall();
    }
}
