namespace tern.Game;

// A board to look at: nothing is taken from the player, told to the server or saved.
public sealed partial class SViewCtl
{
    /// <summary>The last one: every kind of shelf stands on it.</summary>
    private const string DesignLevel = "1060";
    private const int DesignDelay = 500;

    public async Task StartDesign()
    {
        logger.Debug("StartDesign");
        ShowGameUI();
        var config = await SGameConfig.Inst.FindLevel(DesignLevel) ?? throw new InvalidDataException($"There is no level {DesignLevel}.");
        var level = SPlayLevel.Create(config);
        await level.Init();
        await SGame.Inst.Open(level, false);
        await this.Delay(DesignDelay);
        SGame.Inst.Ready().Forget();
    }
}
