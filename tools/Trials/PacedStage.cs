using System.Numerics;

namespace Tern.Trials;

/// <summary>A stage without pictures on which everything takes the time that its animation would.</summary>
public sealed class PacedStage : IBoardStage
{
    /// <summary>Where the player's finger is: a slot, taken or not.</summary>
    public SBoxSlot? Finger { get; set; }

    private static Task Wait(double aSeconds) => SHost.Current.Loop.Delay(aSeconds);

    public SCard? PickCard(Vector2 aPoint) => Finger?.Card;
    public (SBoxCtl Box, int SlotId)? PickSlot(Vector2 aPoint) => Finger is { } slot ? (slot.BoxCtl, slot.Id) : null;
    public Task SlideCard() => Wait(0.5);
    public Task FlyCard() => Wait(0.2);

    public async Task PlayMatching(Action aFinishMatching)
    {
        await Wait(0.7);
        aFinishMatching();
    }

    public Task PlaySwap() => Wait(0.8);
    public Task PlayLockOpen() => Wait(1.4);
}
