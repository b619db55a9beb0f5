namespace tern.Game;

// The pieces for a place: tried out with a press, bought or put back, and what follows in the room.
public sealed partial class SHomeDecorationWindow
{
    private const float BarSeconds = 0.5f;
    private const int RewardDelay = 400;
    private const int StoryDelay = 600;

    /// <summary>The confetti of a finished room falls before anything covers it.</summary>
    private const int PartyDelay = 1200;
    private const string Pictures = "home/";
    private const float PanelGap = 20;

    private SHomeDecorationRoomPosition position = null!;

    private SUIProgressBarHomeRewards Bar => UI.m_GoProgressValue.m_ProgressValue;

    public void ShowFurnitureInBuyView(SHomeDecorationRoomPosition aPosition)
    {
        position = aPosition;
        Turn(EPanel.Furnish);
        view.LiftAbove(position.Uid, UI.m_GoBuyFurniture.Y - PanelGap);
        UI.m_GoBuyFurniture.m_listFurniture.ItemCount = position.Furnitures.Count;
        UI.m_GoBuyFurniture.m_listFurniture.ScrollTo(0, 0);
    }

    private void RenderListBuyFurnitureItem(int index, UiNode node)
    {
        var (item, piece) = ((SUIGoHomeDecorationFurnitureItem)node, position.Furnitures[index]);
        item.m_GoIcon.m_loadIcon.Picture = Pictures + piece.Config?.Icon;
        item.m_textBuy.Text = $"{piece.Price}";
        item.m_state.SelectedPage = position.FurnitureUid == piece.Uid ? SUIGoHomeDecorationFurnitureItem.state_placed : piece.Owned ? SUIGoHomeDecorationFurnitureItem.state_owned : SUIGoHomeDecorationFurnitureItem.state_sale;
        item.Command = new UiCommand(() => Preview(piece));
        item.m_btnUse.Command = new UiCommand(() => Place(piece));
        item.m_btnBuy.Command = new UiCommand(() => Place(piece)) { MustBeRead = true };
    }

    private void Preview(SHomeDecorationFurniture piece)
    {
        SEffSound.Inst.Play(EEffSoundId.BtnConfirm);
        view.Preview(position.Uid, piece.Uid);
    }

    /// <summary>Buys a piece, or puts one back that the player has. Until the room has answered, nothing else can be pressed.</summary>
    private async Task Place(SHomeDecorationFurniture piece)
    {
        var (isBought, wasEmpty, place) = (!piece.Owned, position.IsEmpty, position.Uid);
        if (isBought && SPlayer.Inst.FurniturePoints < piece.Price)
        {
            TellPointsMissing();
            return;
        }
        UI.m_btnMask.Visible = true;
        try
        {
            SEffSound.Inst.Play(EEffSoundId.BtnConfirm);
            if (!(isBought ? piece.Buy() : position.SetFurniture(piece.Uid))) return;
            ChangeFurniturePoints();
            UI.m_GoBuyFurniture.m_listFurniture.Refresh();
            view.Show(room, true);
            if (isBought) PlayLanding(piece, wasEmpty && room.Completed);
            if (!wasEmpty) return;
            // The player shall see the piece land, and the reward come, before anybody speaks.
            var isPaid = await ChangeProgressValue();
            await STask.Delay(isPaid ? PartyDelay : StoryDelay);
            if (isPaid) await SHomeRewards.Show(room, Bar.m_imgBox.ScreenCenter);
        }
        finally
        {
            UI.m_btnMask.Visible = false;
        }
        if (!Visibility) return;
        if (await InitHomeDecorationGuide(place) | (room.Completed && await InitHomeDecorationGuide(Finish))) return;
        if (room.Completed) Turn(EPanel.None);
    }

    private void PlayLanding(SHomeDecorationFurniture piece, bool isLast)
    {
        var isLarge = view.IsLarge(position.Uid);
        view.Land(piece.Uid, isLast ? isLarge ? EHomeEffect.FinishLarge : EHomeEffect.FinishSmall : isLarge ? EHomeEffect.Large : EHomeEffect.Small);
        SEffSound.Inst.Play(isLast ? EEffSoundId.HomeDecorationHomeCompleted : EEffSoundId.HomeDecorationFurnitureBuy);
    }

    private void ShowProgress()
    {
        UI.m_GoProgressValue.m_boxValue.SelectedPage = $"{room.Positions.Count}";
        Tweens.Kill(Bar);
        (Bar.Max, Bar.Value) = (room.Positions.Count, room.FurnitureCount);
        Bar.m_showValue.SelectedIndex = room.FurnitureCount;
        Bar.m_state.Set(room.Received);
    }

    /// <summary>The bar follows, and its end pays the room's reward.</summary>
    private async Task<bool> ChangeProgressValue()
    {
        _ = Bar.TweenValue(room.FurnitureCount, BarSeconds);
        await STask.Delay(RewardDelay);
        Bar.m_showValue.SelectedIndex = room.FurnitureCount;
        if (!room.Completed) Bar.Mark(room.FurnitureCount);
        var isPaid = room.Completed && SHomeRewards.ReceiveRoomFinishRewards(room);
        Bar.m_state.Set(room.Received);
        return isPaid;
    }
}
