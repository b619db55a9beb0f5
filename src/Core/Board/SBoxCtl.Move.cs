using System.Numerics;

namespace tern.Game;

public sealed partial class SBoxCtl
{
    private readonly SBoxMotion motion;

    /// <summary>Moves the box to where it is after so many seconds of play.</summary>
    public void Move(double aSeconds)
    {
        if (!motion.Moves) return;
        Position = motion.At(aSeconds);
        foreach (var slot in FrontSlots) slot.Card?.OnMove();
        foreach (var slot in BackSlots) slot.Card?.OnMove();
        IsVisible = CheckVisible();
        // A row that came complete out of sight goes before the player's eyes.
        if (Matched && SPositionConvert.InViewpoint(Position)) SellDealtRow();
    }

    /// <summary>Some corner of the box lies on the screen.</summary>
    public bool CheckVisible()
    {
        var half = (cols == 1 ? SGameConfig.Box1Size : SGameConfig.BoxSize) / 2;
        for (var corner = 0; corner < 8; corner++)
        {
            var at = Position + new Vector3((corner & 1) == 0 ? -half.X : half.X, (corner & 2) == 0 ? -half.Y : half.Y,
                (corner & 4) == 0 ? -half.Z : half.Z);
            if (SPositionConvert.InViewpoint(at)) return true;
        }
        return false;
    }
}
