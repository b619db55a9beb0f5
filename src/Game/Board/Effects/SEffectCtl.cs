using System.Numerics;

namespace tern.Game;

/// <summary>
/// Plays the short effects of the board: bursts at a point, and stars that fly from a match to what it has won. Their
/// instances are used again.
/// </summary>
public sealed class SEffectCtl : SSceneSingleton<SEffectCtl>
{
    private readonly Dictionary<string, SEffectData> effects = [];

    /// <summary>How far a flight bends, as a share of its way.</summary>
    public float RangeRate { get; set; } = 0.2f;

    /// <summary>World units a second.</summary>
    public float Speed { get; set; } = 15;

    /// <summary>The burst of a matched row, from the foot of its middle good, in the colour of the goods.</summary>
    public Task PlayCardBroken(Vector3 aPos, string good) => FindEffect("CardBroken").Play(Object, aPos, GoodColours.Of(good));

    public Task PlaRobotAbsorb(Vector3 aPos) => Play("RobotAbsorb", aPos);

    public Task Play(string aName, Vector3 aPos) => FindEffect(aName).Play(Object, aPos);

    /// <summary>Flies a star. A higher rate is a slower flight.</summary>
    public async Task PlayCardClip(Vector3 aStartPos, Vector3 aTargetPos, float aSpeedRate)
    {
        var clips = FindEffect("CardClip");
        SProjectileMover? clip = null;
        try
        {
            clip = clips.Create(Object, aStartPos);
            Play("flash", aStartPos).Forget();
            clip.Begin("CardClip").Forget();
            await MoveWithRandomCurve(clip.Object, aStartPos, aTargetPos, aSpeedRate);
            Play("Detached", aTargetPos).Forget();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            logger.Error("A star could not fly.", e);
            SLogService.CatchError(e);
        }
        finally
        {
            if (clip != null) clips.Return(clip);
        }
    }

    public async Task MoveWithRandomCurve(SceneObject aTransform, Vector3 aStartPos, Vector3 aTargetPos, float aSpeedRate)
    {
        var (start, target) = (BoardSpace.Flat(aStartPos), BoardSpace.Flat(aTargetPos));
        var distance = Vector3.Distance(start, target);
        await Tweens.Path(aTransform, BoardSpace.Curve(start, target, distance * RangeRate), distance * aSpeedRate / Speed,
            Ease.Linear, world: true);
    }

    protected override void onDispose()
    {
        logger.Debug("onDispose");
        Clear();
    }

    protected override void OnDestroy()
    {
        Clear();
        base.OnDestroy();
    }

    private SEffectData FindEffect(string aName)
    {
        if (!effects.TryGetValue(aName, out var data)) effects[aName] = data = new SEffectData(aName);
        return data;
    }

    private void Clear()
    {
        foreach (var data in effects.Values) data.Dispose();
        effects.Clear();
    }
}
