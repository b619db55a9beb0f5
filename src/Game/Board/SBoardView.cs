using System.Numerics;

namespace tern.Game;

/// <summary>The board on the screen: it shows what the running level tells, and tells it what lies under a finger.</summary>
public sealed partial class SBoardView : IBoardStage
{
    /// <summary>How far beside a slot a card may be let go, in world units.</summary>
    private const float Forgiving = 0.45f;

    /// <summary>What a finger takes of a card: its column, a little above it and the edge of the shelf below it.</summary>
    private static readonly Vector2 Grip = new(0.55f, 1.2f);

    private static readonly ILog logger = LogManager.GetLogger(typeof(SBoardView));
    private static readonly SPerHost<SBoardView> Hosts = new(static _ => new SBoardView());
    private readonly List<SBoxView> boxes = [];
    private readonly List<BoardLane> lanes = [];
    private readonly Dictionary<string, ClipFile> clips = [];
    private readonly SceneObject root;
    private SceneObject? dealt;
    private SceneObject? wall;
    private BoardHand? hand;

    private SBoardView()
    {
        root = new SceneObject("level");
        root.KeepAcrossScenes();
        var scene = SceneLayer.Current;
        SPositionConvert.MainCamera = scene.Camera;
        Display.Current.Add(scene, 0);
        Display.Current.Add(new OverBars(scene.Above), UiRoot.Order + 1);
        var tap = new TapGesture();
        tap.Updated += gesture => Press(gesture.Focus);
        Gestures.Current.Add(tap);
    }

    public static SBoardView Current => Hosts.Current;

    /// <summary>The bars around the board.</summary>
    public ILevelScreen Screen { get; set; } = new NoScreen();

    /// <summary>All that a new deal sweeps away.</summary>
    internal SceneObject Field => dealt ??= new SceneObject("field", root);

    internal BoardHand Hand
    {
        get
        {
            if (hand == null) new SceneObject("hand", Field).Add(hand = new BoardHand(this));
            return hand;
        }
    }

    /// <summary>Shows the levels of this game from now on.</summary>
    public static SBoardView Open()
    {
        SBoardStage.Current.Stage = Current;
        return Current;
    }

    public async Task SwitchWall(SWallConfig? aWall, Vector3 aPosition)
    {
        wall?.Destroy();
        wall = null;
        var key = "boxes/" + (aWall?.uid ?? "w5");
        await Task.WhenAll(Assets.Current.Preload(key, "board"), BoardClips.Preload());
        wall?.Destroy();
        wall = new SceneObject("wall", root) { Position = aPosition };
        var picture = Assets.Current.Picture(key);
        wall.Add(new SWallSprite { Picture = picture, Role = BoardRole.Wall });
        Display.Current.Surroundings.Show(picture);
    }

    public void ClearBoard()
    {
        dealt?.Destroy();
        (dealt, hand, cart, door) = (null, null, null, null);
        boxes.Clear();
        lanes.Clear();
    }

    public void Close()
    {
        ClearBoard();
        wall?.Destroy();
        wall = null;
    }

    public Task<IBoxView?> ShowBox(SBoxCtl aBoxCtl, SLevelBoxConfig aConfig)
    {
        var look = BoxLook.Of(aConfig, SServerConfig.Inst.GlobalBox3Style);
        if (!Assets.Current.HasPicture("boxes/" + look))
        {
            logger.Error($"Create Box Error: name={aConfig.name} style={look} is not exists");
            look = aBoxCtl.cols == 1 ? "box1" : "box3";
        }
        var lane = aBoxCtl.IsStill ? null : BoardLane.Of(aConfig, lanes, Field);
        var view = new SBoxView(this, aBoxCtl, look, lane);
        new SceneObject($"{aBoxCtl.logicUid}-{aBoxCtl.uid}", Field).Add(view);
        boxes.Add(view);
        return Task.FromResult<IBoxView?>(view);
    }

    public Task<ICardView?> ShowCard(SCard aCard, Vector3 aPosition)
    {
        if (aCard.CardCtl is not SCardCtl { IsDestroyed: false } view)
            new SceneObject($"card {aCard.id}", Field).Add(view = new SCardCtl(this, aCard, Clips("card")));
        view.Show(aPosition);
        return Task.FromResult<ICardView?>(view);
    }

    public SCard? PickCard(Vector2 aPoint)
    {
        var place = BoardSpace.ToBoard(aPoint);
        var (nearest, least) = ((SCard?)null, float.MaxValue);
        foreach (var box in boxes)
        {
            if (box.Clip?.Contains(place) == false) continue;
            for (var slot = 0; slot < box.BoxCtl.cols; slot++)
            {
                if (box.Card(EBoxSoltSite.Front, slot) is not { CanBePicked: true } card) continue;
                var away = place - card.Position - BoardSpace.Middle;
                if (MathF.Abs(away.X) > Grip.X || MathF.Abs(away.Y) > Grip.Y || away.LengthSquared() >= least) continue;
                (nearest, least) = (card.Card, away.LengthSquared());
            }
        }
        if (nearest != null) Hand.Point = aPoint;
        return nearest;
    }

    public (SBoxCtl Box, int SlotId)? PickSlot(Vector2 aPoint)
    {
        var (found, least) = (((SBoxCtl, int)?)null, Forgiving);
        foreach (var box in boxes)
        {
            var (slot, away) = box.SlotAt(aPoint);
            if (away >= least) continue;
            (found, least) = ((box.BoxCtl, slot), away);
        }
        return found;
    }

    public void PlaySound(EEffSoundId aSoundId) => SEffSound.Inst.Play(aSoundId);

    public void PlayCardBroken(Vector3 aPosition, SCard? aCard) =>
        SEffectCtl.Inst.PlayCardBroken(aPosition, aCard?.CardStyle.cardStyle ?? "").Forget();

    internal ClipFile Clips(string name)
    {
        if (!clips.TryGetValue(name, out var file)) clips[name] = file = Assets.Current.Clips(name);
        return file;
    }

    /// <summary>Gives a sprite an object of its own.</summary>
    internal T Build<T>(string name, Vector3 place, SceneObject under, T sprite) where T : SceneComponent
    {
        new SceneObject(name, under) { Position = BoardSpace.Flat(place) }.Add(sprite);
        return sprite;
    }

    private void Press(Vector2 point)
    {
        foreach (var box in boxes)
            if (box.BoxLockView is { } view && box.Clip?.Contains(BoardSpace.ToBoard(point)) != false && view.TryPress(point)) return;
    }

    private sealed class NoScreen : ILevelScreen;

    /// <summary>What flies from the board or hangs in the hand: over the bars around the board, but not over windows.</summary>
    private sealed class OverBars(ILayer flying) : ILayer
    {
        public void Draw(Painter painter)
        {
            if (UiRoot.Current.IsBlurred) return;
            painter.PushBeyond();
            flying.Draw(painter);
            painter.PopClip();
        }
    }
}
