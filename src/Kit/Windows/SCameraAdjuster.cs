namespace tern.Game;

/// <summary>How much more of the world a screen wider than 1:2 shows at its sides.</summary>
public static class SCameraAdjuster
{
    public static float Scale => MathF.Max(1, 2f * SMain.SCREEN_WIDTH / SMain.SCREEN_HEIGHT);

    /// <summary>Gives things of the world that belong to the interface the size they have on a narrow screen.</summary>
    public static float WorldUIScale => 1 / Scale;
}
