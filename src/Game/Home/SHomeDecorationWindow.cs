/*
 * Runs the screen on which one room is cleaned, furnished and looked at. Load hands the room to
 * SetData and loads the pictures; it must end before the window opens, because OnBeforeShow reads
 * room and view. From then on Turn sets the panel, the menu page and what can be pressed in the
 * room, from panel, isViewing and story.IsTelling. InitHomeDecorationGuide lays a story over this:
 * it clears the panels, waits for the end and puts the right panel back.
 */
namespace tern.Game;

/// <summary>A room: the player cleans it, furnishes it place by place, and looks at it. Its end leads back to the hall.</summary>
public sealed partial class SHomeDecorationWindow : SDialog<SHomeDecorationWindow, SUIHomeDecoration>
{
    /// <summary>
    /// These names go to StoryOf, which makes the child name "guideFirst" from "first" and reads
    /// the type of the story from its Data.
    /// </summary>
    private const string First = "first";
    private const string Clear = "clear";
    private const string Finish = "finish";

    /// <summary>
    /// By place in the house. A view is kept once it is made, so its button commands are set a
    /// single time.
    /// </summary>
    private readonly Dictionary<int, SHomeRoomView> views = [];
    private SHomeStory story = null!;
    private SHomeDecorationRoom room = null!;
    private SHomeRoomView view = null!;
    private EPanel panel;
    private bool isViewing;

    /// <summary>
    /// The number of each value is used as the page of m_openState, so the order here must follow
    /// that controller's pages.
    /// </summary>
    private enum EPanel
    {
        None,
        Clean,
        Furnish,
    }

    /// <summary>Shows a room.</summary>
    /// <param name="aRoom">One that is open.</param>
    /// <param name="aRoomIndex">Its place in the house.</param>
    public static async Task Open(SHomeDecorationRoom aRoom, int aRoomIndex)
    {
        await Load(aRoom, aRoomIndex);
        await Open();
    }

    /// <summary>Ends when the room can be shown.</summary>
    public static Task Load(SHomeDecorationRoom aRoom, int aRoomIndex)
    {
        Inst.SetData(aRoom, aRoomIndex);
        return UiPictures.Load(Inst.UI);
    }

    public void SetData(SHomeDecorationRoom aRoom, int aRoomIndex)
    {
        room = aRoom;
        if (!views.TryGetValue(aRoomIndex, out var known)) views.Add(aRoomIndex, known = MakeView(aRoomIndex));
        view = known;
        UI.m_goHome.m_showRoom.SelectedIndex = aRoomIndex;
        // Busy until Turn runs: no place offers its add button before the window is ready.
        view.Show(room, true);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        story = new SHomeStory(UI.m_GoGuide);
        var model = SUICtl.Inst.HomeDecorationViewModel;
        UI.m_btnClose.Command = model.ClickClose;
        UI.m_btnView.Command = model.ClickView;
        UI.m_GoGuide.Command = model.ClickGuide;
        // Both panels close by the same command and so through Turn(None). A room left dirty can
        // still be cleaned later by its OpenButton.
        UI.m_GoOpenRoom.m_btnClose.Command = UI.m_GoBuyFurniture.m_btnClose.Command = model.ClickCloseBuyFurniture;
        var set = UI.CreateBindingSet(model);
        set.On(static model => model.CloseSuccessRequest, OnCloseSuccess);
        set.On(static model => model.ViewSuccessRequest, () => Turn(EPanel.None, true));
        set.On(static model => model.GuideSuccessRequest, () => story.ChangeGuideView());
        set.On(static model => model.CloseBuyFurnitureSuccessRequest, () => Turn(EPanel.None));
        set.Build();
        UI.m_GoOpenRoom.m_btnBuy.Command = new UiCommand(OnBtnRoomOpen) { MustBeRead = true };
        UI.m_GoBuyFurniture.m_listFurniture.ItemRenderer = RenderListBuyFurnitureItem;
        WatchFingers();
    }

    protected override void OnBeforeShow()
    {
        story.End();
        UI.m_btnMask.Visible = false;
        // Told once: each command is a file to write.
        var isFirst = !room.Entered;
        if (isFirst) room.Enter();
        ChangeFurniturePoints();
        ShowProgress();
        EachFrame(story.Type);
        // Set before a story is tried: if there is none, InitHomeDecorationGuide returns without
        // touching the panels, and this one stays.
        Turn(room.Cleaned ? EPanel.None : EPanel.Clean);
        if (isFirst) InitHomeDecorationGuide(First).Forget();
    }

    protected override void OnClose()
    {
        // Completes story.Ended, on which InitHomeDecorationGuide may still be waiting.
        story.End();
        view.Play(EHomeEffect.None);
        view.Release();
    }

    private SHomeRoomView MakeView(int index)
    {
        // The parts are numbered from 1, so index 0 finds goRoom1. The commands below hold only a
        // uid, which is looked up in the current room when pressed.
        var made = new SHomeRoomView(UI.m_goHome.Part<UiComponent>($"goRoom{index + 1}"));
        made.OpenButton.Command = new UiCommand(() => Turn(EPanel.Clean));
        foreach (var (uid, add, areas) in made.Buttons)
        {
            add.Command = new UiCommand(() => OnBtnPositionClick(uid));
            foreach (var area in areas) area.Command = new UiCommand(() => OnBtnPositionClick(uid));
        }
        return made;
    }

    /// <summary>The one place that decides what lies over the room. What was only tried out is gone then.</summary>
    private void Turn(EPanel aPanel, bool aIsViewing = false)
    {
        // Kept so that an opening motion plays only when the panel changes: choosing another place
        // while Furnish is open does not play it again.
        var before = panel;
        (panel, isViewing) = (aPanel, aIsViewing);
        UI.m_isGuide.Set(story.IsTelling);
        UI.m_openState.SelectedIndex = (int)panel;
        UI.m_isMemu.SelectedPage = isViewing ? SUIHomeDecoration.isMemu_view : panel == EPanel.Furnish ? SUIHomeDecoration.isMemu_furnish : SUIHomeDecoration.isMemu_room;
        view.Show(room, panel != EPanel.None || isViewing || story.IsTelling);
        if (panel != EPanel.Furnish) view.Stand.Lower();
        if (panel == EPanel.Clean)
        {
            UI.m_GoOpenRoom.m_textValue.Text = $"{room.CleanPrice}";
            if (before != panel) UI.m_GoOpenRoom.m_open.Play().Forget();
        }
        if (panel == EPanel.Furnish && before != panel) UI.m_GoBuyFurniture.m_open.Play().Forget();
    }

    /// <summary>Tells the story of a moment, if it has one, over a room without panels. The task ends with the story.</summary>
    private async Task<bool> InitHomeDecorationGuide(string aMoment)
    {
        var after = room.Cleaned ? EPanel.None : EPanel.Clean;
        if (!story.Begin(view.StoryOf(aMoment))) return false;
        // Begin has already set IsTelling, so this Turn shows the guide and keeps places from
        // being chosen. The Turn after the wait finds it false and hides the guide; in a room
        // still dirty it brings the Clean panel back.
        Turn(EPanel.None);
        UI.m_GoGuide.m_open.Play().Forget();
        await While(story.Ended);
        Turn(after);
        return true;
    }

    private void OnCloseSuccess()
    {
        // Closing takes two steps while the room is being viewed: the first leaves the view, the
        // next hides the window.
        if (isViewing) Turn(room.Cleaned ? EPanel.None : EPanel.Clean);
        else Hide();
    }

    private void OnBtnPositionClick(string uid)
    {
        // The view builds its places from its own pictures, so a uid may be missing from the
        // room's Positions; such a press is ignored.
        if (story.IsTelling || isViewing || !room.Positions.TryGetValue(uid, out var position) || !position.IsOpen) return;
        SEffSound.Inst.Play(EEffSoundId.BtnConfirm);
        if (!position.Entered) position.Enter();
        ShowFurnitureInBuyView(position);
    }

    private void OnBtnRoomOpen()
    {
        // A price of 5 is met by exactly 5 points; with 4 only the tip appears and nothing
        // changes.
        if (SPlayer.Inst.FurniturePoints < room.CleanPrice)
        {
            TellPointsMissing();
            return;
        }
        if (!room.Clean()) return;
        SEffSound.Inst.Play(EEffSoundId.HomeDecorationHomeClean);
        ChangeFurniturePoints();
        // Hides the dust, as the room is clean now. Sweep then shows it again and fades it, and
        // Show leaves it alone while that fade runs, even when a story calls Turn meanwhile.
        Turn(EPanel.None);
        view.Sweep();
        InitHomeDecorationGuide(Clear).Forget();
    }

    private static void TellPointsMissing() => SViewCtl.Inst.addTip(SLocalization.Inst.GetText("homedecoration.tip.3"));

    private void ChangeFurniturePoints() => UI.m_GoStar.m_textValue.Text = $"{SPlayer.Inst.FurniturePoints}";
}
