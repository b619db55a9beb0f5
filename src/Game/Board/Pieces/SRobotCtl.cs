using System.Numerics;

namespace tern.Game;

/// <summary>The porter: it flies in from beyond the screen, takes one good and carries it away.</summary>
public sealed class SRobotCtl : PartSprite
{
    private const float StartBeyond = 500;
    private const float EndBeyond = 256;
    private const float Bend = 5;

    private readonly ClipSet clips;
    private readonly ScenePart transport;
    private readonly ScenePart absorb;
    private SCardCtl? carried;

    private SRobotCtl(ClipFile file) : base(file)
    {
        Role = BoardRole.PieceBack;
        clips = new ClipSet(file, this);
        (transport, absorb) = (this["Transport"], this["Absorb"]);
    }

    /// <summary>A carried good's middle hangs here.</summary>
    public Vector3 Transport => PlaceOf(transport);

    /// <summary>The light comes from here.</summary>
    public Vector3 Absorb => PlaceOf(absorb);

    /// <summary>Where it leaves the screen.</summary>
    public Vector3 Destination { get; set; }

    /// <summary>Calls a porter to hover over a card. Whoever calls it removes it.</summary>
    internal static SRobotCtl Create(SBoardView board)
    {
        var robot = board.Build("robot", GenerateStartPosition(StartBeyond), board.Field, new SRobotCtl(board.Clips("robot")));
        robot.Split("clawLeft", BoardRole.PieceFront);
        robot.Destination = GenerateStartPosition(EndBeyond);
        return robot;
    }

    public async Task Begin(SCardCtl aCardCtl, float aDuration)
    {
        await MoveTo(aCardCtl.Position + 2 * BoardSpace.Middle, aDuration);
        clips.Play("float").Forget();
        await clips.Play("eyes_wink");
    }

    /// <summary>From now on the card goes where the porter goes.</summary>
    internal void Take(SCardCtl aCardCtl) => carried = aCardCtl;

    /// <summary>Leaves the screen and stays there.</summary>
    public Task Complete(float aDuration)
    {
        clips.Play("idle").Forget();
        return MoveTo(Destination, aDuration);
    }

    public void Remove() => Object.Destroy();

    protected override void OnLateUpdate() => carried?.Carry(Transport, transport.Turn);

    protected override void OnDestroy() => clips.Dispose();

    /// <summary>A point so many units beyond one of the four edges of the screen.</summary>
    private static Vector3 GenerateStartPosition(float aEdgeDistance)
    {
        var dice = SHost.Current.EffectRandom;
        var (edge, along) = (dice.Next(4), dice.NextSingle());
        var (x, y) = (along * VirtualScreen.Width, along * VirtualScreen.Height);
        return BoardSpace.ToBoard(edge switch
        {
            0 => new(x, -aEdgeDistance),
            1 => new(x, VirtualScreen.Height + aEdgeDistance),
            2 => new(-aEdgeDistance, y),
            _ => new(VirtualScreen.Width + aEdgeDistance, y),
        });
    }

    private async Task MoveTo(Vector3 aTargetPosition, float aDuration)
    {
        var start = BoardSpace.Flat(Object.WorldPosition);
        await Tweens.Path(Object, BoardSpace.Curve(start, BoardSpace.Flat(aTargetPosition), Bend), aDuration, Ease.InOutQuad, world: true);
    }
}
