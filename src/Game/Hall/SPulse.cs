using System.Numerics;

namespace tern.Game;

/// <summary>What something has reached swells for a moment.</summary>
internal static class SPulse
{
    private const float Seconds = 0.1f;

    public static async Task Pulse(this UiNode aNode, float aScale, Ease aBack = Ease.InQuad)
    {
        Tweens.Kill(aNode);
        aNode.Scale = Vector2.One;
        await Tweens.Scale(aNode, aScale, Seconds);
        await Tweens.Scale(aNode, 1, Seconds, aBack);
    }
}
