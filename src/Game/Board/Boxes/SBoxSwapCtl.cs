/*
 * Plays the clips of a turning box on the cards themselves: FindPart maps clip part names to the
 * live card views. Turn marks both rows as riding and starts the clip; OnFront2Back and
 * OnBack2Front then move single cards across the glass.
 */
namespace tern.Game;

/// <summary>Lets the two rows of a turntable ride round each other. "f/p1" is the left card of the front row.</summary>
public sealed class SBoxSwapCtl : IClipStage
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SBoxSwapCtl));
    private readonly SBoxView box;

    internal SBoxSwapCtl(SBoxView box, ClipFile clips)
    {
        this.box = box;
        Animator = new ClipPlayer(clips, this) { Target = this };
    }

    public ClipPlayer Animator { get; }

    public bool IsDestroyed => box.IsDestroyed;

    public IClipPart? FindPart(string name)
    {
        var site = name[0] == 'f' ? EBoxSoltSite.Front : EBoxSoltSite.Back;
        // "f/p1" ends in 1, so it means slot 1 of the front row; a name of another length has no
        // card.
        return name.Length == 4 ? box.Card(site, name[^1] - '0') : null;
    }

    public Task Play(string aName) => Animator.Play(aName);

    internal Task Turn()
    {
        // Riding cards are drawn without the back row's dimming until they are settled or shown
        // anew.
        for (var slot = 0; slot < box.BoxCtl.cols; slot++)
        {
            box.Card(EBoxSoltSite.Front, slot)?.Ride();
            box.Card(EBoxSoltSite.Back, slot)?.Ride();
        }
        return Play("swap_moving");
    }

    public void OnFront2Back(int aSlotId)
    {
        logger.DebugFormat("OnFront2Back: {0}", aSlotId);
        box.Card(EBoxSoltSite.Front, aSlotId)?.Pass(toFront: false);
    }

    public void OnBack2Front(int aSlotId)
    {
        logger.DebugFormat("OnBack2Front: {0}", aSlotId);
        // In a locked box the back cards stay behind the glass.
        if (!box.BoxCtl.IsLocked) box.Card(EBoxSoltSite.Back, aSlotId)?.Pass(toFront: true);
    }
}
