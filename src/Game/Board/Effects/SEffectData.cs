using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace tern.Game;

/// <summary>One kind of effect and its idle instances.</summary>
internal sealed class SEffectData(string aName) : IDisposable
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SEffectData));

    private readonly SPool<SProjectileMover> pool = [];

    public string name { get; } = aName;

    /// <summary>An instance at a place, from the pool where one is idle.</summary>
    public SProjectileMover Create(SceneObject aContainer, Vector3 aPos)
    {
        SProjectileMover? effect;
        do effect = pool.Dequeue();
        while (effect is { IsDestroyed: true });
        if (effect == null)
        {
            effect = new SProjectileMover(Assets.Current.Clips("effects"), name);
            new SceneObject(name, aContainer) { ActiveSelf = false }.Add(effect);
        }
        effect.Object.WorldPosition = BoardSpace.Flat(aPos);
        return effect;
    }

    /// <summary>Plays one instance to its end. An effect that fails is reported and holds nobody up.</summary>
    public async Task Play(SceneObject aContainer, Vector3 aPos, Color? aColour = null)
    {
        SProjectileMover? effect = null;
        try
        {
            effect = Create(aContainer, aPos);
            if (aColour is { } colour) effect.Dye(colour);
            await effect.Begin(name);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            logger.Error("An effect could not be played.", e);
            SLogService.CatchError(e);
        }
        finally
        {
            if (effect != null) Return(effect);
        }
    }

    public void Return(SProjectileMover aEffect)
    {
        if (aEffect.IsDestroyed) return;
        aEffect.Hit();
        pool.Enqueue(aEffect);
    }

    public void Dispose()
    {
        while (pool.Dequeue() is { } effect) effect.Object.Destroy();
    }
}
