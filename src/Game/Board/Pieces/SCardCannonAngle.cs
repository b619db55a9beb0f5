using System.Numerics;

namespace tern.Game;

/// <summary>A card that the cannon changes. Sorted by angle, the cards let it sweep over the board in one direction.</summary>
public sealed class SCardCannonAngle : IComparable<SCardCannonAngle>
{
    private readonly SCardCtl view;

    public SCardCannonAngle(SCannonCtl aCannonCtl, SCard aCard)
    {
        (CannonCtl, Card, view) = (aCannonCtl, aCard, (SCardCtl)aCard.CardCtl!);
        CardPosition = view.Position + BoardSpace.Middle;
        InitAngle = aCannonCtl.LookAngle(CardPosition);
    }

    public SCannonCtl CannonCtl { get; }

    public SCard Card { get; }

    /// <summary>Where the card lay when the cannon came; it is still aimed at there.</summary>
    public Vector3 CardPosition { get; }

    public float InitAngle { get; }

    /// <summary>How far the cannon still has to turn, from 0 to 360.</summary>
    public float Angle => Remaining(InitAngle, CannonCtl.RotateAngle);

    public int CompareTo(SCardCannonAngle? aTarget) => InitAngle.CompareTo(aTarget?.InitAngle ?? float.NaN);

    /// <summary>The card flies into the cannon and takes its new style there.</summary>
    public async Task Move(Action<SCard> aChangeStyle)
    {
        SEffSound.Inst.Play(EEffSoundId.GameCardChangeIn);
        aChangeStyle(Card);
        await view.PlayChangeStyleBegin(() => CannonCtl.Cabin);
        SEffSound.Inst.Play(EEffSoundId.GameCardChangeHit);
    }

    /// <summary>It comes out again and flies home.</summary>
    public Task Back()
    {
        SEffSound.Inst.Play(EEffSoundId.GameCardChangeOut);
        return view.PlayChangeStyleFinish(CannonCtl.Cabin);
    }

    public static float Remaining(float aTarget, float aNow)
    {
        var angle = aTarget - aNow;
        while (angle < 0) angle += 360;
        while (angle > 360) angle -= 360;
        return angle;
    }
}
