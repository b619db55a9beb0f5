using System.Numerics;

namespace tern.Game;

// What an event card shows of its hit points.
public sealed partial class SCardCtl
{
    private const int HitMilliseconds = 1000;

    /// <summary>Where each hit strikes, from the good's foot in units of the screen, and how hard.</summary>
    private static readonly SCardHit[] CardHits =
    [
        new(new(0, -161), 1), new(new(17.8f, -136.5f), 1), new(new(-16.3f, -116.5f), 0.9f), new(new(15.6f, -95.7f), 0.9f), new(new(-6.7f, -77.2f), 1.1f),
    ];

    private ScenePart mark => field ??= this["CollectMark"];
    private ScenePart shard => field ??= this["Shard"];

    public void UpdateMaterial()
    {
        var style = Card.CardStyle;
        var key = style.IsEventStyle ? "pieces/collect/" + style.cardStyle + (Card.HPLoss > 0 ? $"_{Card.HPLoss + 1}" : "") : "cards/" + style.cardStyle;
        good.Picture = Assets.Current.Picture(key);
    }

    public void HideCollectMark() => mark.Visible = false;

    /// <summary>Shows where the hit of this number has struck.</summary>
    public async Task PlayHit(int aIndex)
    {
        if (aIndex < 0 || aIndex >= CardHits.Length) return;
        var (place, scale) = CardHits[aIndex];
        (shard.At, shard.Scale, shard.Visible) = (place, new Vector2(scale), true);
        Animate("Shard");
        await this.Delay(HitMilliseconds);
        shard.Visible = false;
    }

    private readonly record struct SCardHit(Vector2 Place, float Scale);
}
