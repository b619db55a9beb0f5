namespace tern.Game;

/// <summary>The union that the player is in.</summary>
public sealed class SUnion
{
    private long askedAt;

    public int unionId { get; private set; }

    /// <summary>Seconds until the player may ask for lives again.</summary>
    public int SelfNextHelpDuration =>
        askedAt == 0 ? 0 : (int)Math.Max(askedAt + SGameConfig.Inst.UnionHelpInterval - STime.ServerNowAt(), 0);

    public void Setup(PbUnion aPbData)
    {
        unionId = aPbData.UnionId;
        askedAt = aPbData.Appeals.GetValueOrDefault($"a{SPlayer.Inst.AccountId}")?.CreateAt ?? 0;
    }
}
