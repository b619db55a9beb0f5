namespace tern.Game;

public sealed class SAdBuffEventConfig
{
    public List<SCondition> Conditions { get; } = [new SConditionLv(SServerConfig.Inst.AdBuffLvRequired)];

    /// <summary>Seconds that the offer stays open, and those between two.</summary>
    public int AdDuration { get; private set; }
    public int AdInterval { get; private set; }

    /// <summary>Seconds of doubled settlements for an ad.</summary>
    public int BuffDuration { get; private set; }

    public void Setup(PbAdBuffEventConfig aPbData) =>
        (AdDuration, AdInterval, BuffDuration) = (aPbData.AdDuration, aPbData.AdInterval, aPbData.BuffDuration);
}
