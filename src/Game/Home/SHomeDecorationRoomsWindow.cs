namespace tern.Game;

/// <summary>The house from the street: a floor for each room, the first one at the bottom. A floor leads into its room.</summary>
public sealed class SHomeDecorationRoomsWindow : SDialog<SHomeDecorationRoomsWindow, SUIHomeDecorationRooms>
{
    /// <summary>When the chain springs.</summary>
    private const int OpenLockDelay = 1600;

    /// <summary>How far the house stands in the street.</summary>
    private const float StepHeight = 40;

    private readonly HashSet<SHomeDecorationRoom> opening = [];
    private readonly UiGate doors = new();

    private static SHomeDecorationSystem Home => SHomeDecorationSystem.Inst;

    /// <summary>As the player's language calls it.</summary>
    public static string NameOf(SHomeDecorationRoom aRoom) => SLocalization.Inst.GetText($"homedecoration.{aRoom.Uid}");

    protected override void OnCreate()
    {
        base.OnCreate();
        var model = SUICtl.Inst.HomeDecorationRoomsViewModel;
        UI.m_btnAdd.m_loadIcon.Picture = "ui/images/buttons/btn_plus_green.png";
        UI.m_btnAdd.Command = model.ClickAdd;
        UI.m_btnClose.Command = model.ClickClose;
        var set = UI.CreateBindingSet(model);
        set.On(static model => model.CloseSuccessRequest, Hide);
        // Points are earned in levels, and the hall leads there.
        set.On(static model => model.AddSuccessRequest, Hide);
        set.Build();
        UI.m_listRoom.ItemRenderer = Render;
        UI.m_listRoom.Scrolled += PlaceStreet;
    }

    protected override void OnBeforeShow()
    {
        if (!SClientCfg.Inst.IsGuided(EGuideType.HomeDecoration)) SClientCfg.Inst.SaveData(EGuideType.HomeDecoration);
        UnlockRooms();
        UI.m_textTitle.SetKey("homedecorationroom.title");
        UI.m_textStar.Text = $"{SPlayer.Inst.FurniturePoints}";
        UI.m_listRoom.ItemCount = Home.SortRooms.Count;
        var first = opening.Count > 0 ? opening.Max(IndexOf) : Home.SortRooms.Count - 1;
        UI.m_listRoom.ScrollToItem(first, 0);
        PlaceStreet();
    }

    /// <summary>While the player looks at the house, the window of its rooms is made.</summary>
    protected override void OnShow() => _ = SHomeDecorationWindow.Inst;

    protected override void OnClose() => opening.Clear();

    /// <summary>Not while its floor is drawn: it may lie out of view.</summary>
    private void UnlockRooms()
    {
        opening.Clear();
        foreach (var room in Home.SortRooms)
            if (room is { Unlockable: true, Unlocked: false } && room.Unlock()) opening.Add(room);
    }

    /// <summary>The floors stand on each other: the last room is the first of the list.</summary>
    private static SHomeDecorationRoom RoomAt(int index) => Home.SortRooms[Home.SortRooms.Count - 1 - index];

    private static int IndexOf(SHomeDecorationRoom room) => Home.SortRooms.Count - 1 - Home.SortRooms.IndexOf(room);

    private void PlaceStreet()
    {
        var list = UI.m_listRoom;
        UI.m_street.Y = list.Y + list.Height + list.MaxOffset - list.Offset - list.Margin - StepHeight;
    }

    private void Render(int index, UiNode node)
    {
        var (floor, room) = ((SUIGoHomeDecorationRoomItem)node, RoomAt(index));
        floor.m_canGive.Stop();
        floor.m_unLock.Stop();
        floor.m_FType.SelectedIndex = Math.Min(Home.SortRooms.IndexOf(room), floor.m_FType.PageCount - 1);
        floor.m_textName.Text = NameOf(room);
        floor.m_ProgressValue.Max = room.Positions.Count;
        floor.m_ProgressValue.Value = room.FurnitureCount;
        floor.m_ProgressValue.Text = $"{room.FurnitureCount}/{room.Positions.Count}";
        floor.m_textLv.Text = !room.Reached && room.Config?.Conditions.FirstOrDefault() is { } first
            ? SLocalization.Inst.GetFormattedText("gamestart.title", first.Value) : WhyLocked(room) ?? "";
        floor.m_isFinish.SelectedPage = !room.Completed ? SUIGoHomeDecorationRoomItem.isFinish_no : room.Received ? SUIGoHomeDecorationRoomItem.isFinish_received : SUIGoHomeDecorationRoomItem.isFinish_ready;
        floor.m_state.SelectedPage = room is { Unlockable: true, Unlocked: true } ? SUIGoHomeDecorationRoomItem.state_open : SUIGoHomeDecorationRoomItem.state_locked;
        floor.Command = new UiCommand(() => Press(floor, room), doors);
        floor.m_btnGive.Command = new UiCommand(() => OnGive(floor, room));
        if (opening.Remove(room)) PlayOpening(floor).Forget();
        else if (floor.m_state.SelectedPage == SUIGoHomeDecorationRoomItem.state_locked) floor.m_goLock.m_open.Rewind();
        if (floor.m_isFinish.SelectedPage == SUIGoHomeDecorationRoomItem.isFinish_ready) floor.m_canGive.Play().Forget();
    }

    private async Task PlayOpening(SUIGoHomeDecorationRoomItem floor)
    {
        floor.m_state.SelectedPage = SUIGoHomeDecorationRoomItem.state_opening;
        floor.m_goLock.m_open.Play().Forget();
        PlayOpenLockSound().Forget();
        await floor.m_unLock.Play();
        // The floor may show another room by now.
        if (floor.m_state.SelectedPage == SUIGoHomeDecorationRoomItem.state_opening) floor.m_state.SelectedPage = SUIGoHomeDecorationRoomItem.state_open;
    }

    private async Task PlayOpenLockSound()
    {
        await Delay(OpenLockDelay);
        SEffSound.Inst.Play(EEffSoundId.GameBoxLockHitOrClean);
    }

    private async Task Press(SUIGoHomeDecorationRoomItem floor, SHomeDecorationRoom room)
    {
        SEffSound.Inst.Play(EEffSoundId.BtnConfirm);
        if (floor.m_state.SelectedPage == SUIGoHomeDecorationRoomItem.state_opening) return;
        if (floor.m_state.SelectedPage == SUIGoHomeDecorationRoomItem.state_locked)
        {
            if (!floor.m_lock.IsPlaying) floor.m_lock.Play().Forget();
            if (WhyLocked(room) is { } why) SViewCtl.Inst.addTip(why);
            return;
        }
        if (!room.IsValid)
        {
            SViewCtl.Inst.addTip(SLocalization.Inst.GetText("homedecoration.next"));
            return;
        }
        // Who has closed the house meanwhile stays in the hall.
        await While(SHomeDecorationWindow.Load(room, Home.SortRooms.IndexOf(room)));
        Hide();
        await SHomeDecorationWindow.Open();
    }

    private static string? WhyLocked(SHomeDecorationRoom room) =>
        !room.Reached ? SLocalization.Inst.GetText("homedecoration.tip.1")
        : room.Previous is { Completed: false } previous ? SLocalization.Inst.GetFormattedText("homedecoration.tip.2", NameOf(previous))
        : null;

    private static void OnGive(SUIGoHomeDecorationRoomItem floor, SHomeDecorationRoom room)
    {
        SEffSound.Inst.Play(EEffSoundId.BtnConfirm);
        floor.m_canGive.Stop();
        var from = floor.m_btnGive.ScreenCenter;
        if (!SHomeRewards.ReceiveRoomFinishRewards(room)) return;
        floor.m_isFinish.SelectedPage = SUIGoHomeDecorationRoomItem.isFinish_received;
        SHomeRewards.Show(room, from).Forget();
    }
}
