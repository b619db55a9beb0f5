/*
 * Builds a sign for each column when constructed and keeps it under its slot id, placed relative
 * to the box. SBoxView creates this view on its first sold-out or hide call, and passes the slot
 * id on from there. Each sign runs its own clip player, so columns show and hide independently.
 */
namespace tern.Game;

/// <summary>The sold-out signs of a cold box, one for each column.</summary>
public sealed class SBoxFreezeView
{
    private readonly SDictionary<int, Sign> soldoutSlots = [];

    internal SBoxFreezeView(SBoxView box, SBoardView board)
    {
        for (var slot = 0; slot < box.BoxCtl.cols; slot++)
        {
            var sign = new Sign(board.Clips("box_sold_out")) { Role = BoardRole.Overlay + box.Lane, Clip = box.Clip };
            soldoutSlots[slot] = board.Build("soldout", box.BoxCtl.getSlotPos(slot) - box.BoxCtl.Position, box.Object, sign);
        }
    }

    public void OnSoldout(int aSlotId) => soldoutSlots[aSlotId]?.Turn("show");

    public void OnHide(int aSlotId) => soldoutSlots[aSlotId]?.Turn("hide");

    private sealed class Sign : PartSprite
    {
        private readonly ClipPlayer player;

        public Sign(ClipFile clips) : base(clips)
        {
            player = new ClipPlayer(clips, this);
            this["sign"].Visible = false;
        }

        public new void Turn(string page)
        {
            // A repeated request for the state the player is already in is dropped, so the clip
            // does not start over.
            if (player.State != page) player.Play(page).Forget();
        }
    }
}
