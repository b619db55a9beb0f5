using System.Numerics;

namespace tern.Game;

// The card's part in the scenes of the items.
public sealed partial class SCardCtl
{
    private const float HomeSeconds = 0.8f;
    private const float CabinSeconds = 0.3f;
    private const float InCabin = 0.5f;

    private Vector3 emergeStart;
    private Func<Vector3>? emergeTarget;

    /// <summary>Flies out of the row until the good's middle is at a place, which may move meanwhile.</summary>
    internal async Task PlayEmerge(Func<Vector3> aPosition, float aDuration, float size = 1)
    {
        Leave(BoardRole.Carried);
        RowDepth = 0;
        (emergeStart, emergeTarget) = (Position, aPosition);
        _ = Tweens.Scale(body, size, aDuration, Ease.InOutQuad);
        await Tweens.Value(this, 0, 1, aDuration, static (card, share) => card.Object.WorldPosition =
            Vector3.Lerp(card.emergeStart, card.emergeTarget!() - BoardSpace.Middle * card.body.Scale.Y, share), Ease.InOutCubic);
    }

    /// <summary>A piece carries the good along by its middle.</summary>
    internal void Carry(Vector3 aPosition, float turn)
    {
        Object.WorldPosition = aPosition - BoardSpace.Middle;
        body.Turn = turn;
    }

    /// <summary>Comes back as the good that the card is now.</summary>
    internal async Task PlayReturn()
    {
        var own = ++flight;
        UpdateMaterial();
        Object.ActiveSelf = true;
        isAway = false;
        Hang();
        _ = Tweens.Scale(body, 1, HomeSeconds / 2, Ease.OutBack);
        _ = Tweens.Value(this, depth, (int)row, HomeSeconds, static (card, value) => card.RowDepth = value, Ease.InQuint);
        await Tweens.Move(Object, SlotPlace, HomeSeconds, Ease.InOutCubic);
        if (own != flight || !Object.Active) return;
        Stand();
        Animate("land");
    }

    /// <summary>Flies into the cannon, and waits there unseen.</summary>
    internal async Task PlayChangeStyleBegin(Func<Vector3> aCabin)
    {
        await PlayEmerge(aCabin, CabinSeconds, InCabin);
        Object.ActiveSelf = false;
    }

    /// <summary>Grows out of the cannon and comes back.</summary>
    internal Task PlayChangeStyleFinish(Vector3 aPosition)
    {
        body.Scale = Vector2.Zero;
        Object.WorldPosition = aPosition;
        return PlayReturn();
    }
}
