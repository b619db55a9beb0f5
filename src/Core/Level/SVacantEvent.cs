namespace tern.Game;

/// <summary>From a refill on, one back row is dealt fewer cards.</summary>
public sealed class SVacantEvent : IConfigRecord<PbVacantEvent>, IComparable<SVacantEvent>
{
    /// <summary>The refill, counted from the start of the level.</summary>
    public int Step { get; private set; }

    /// <summary>Slots left empty.</summary>
    public int Vacant { get; private set; }

    public void Setup(PbVacantEvent aPbData) => (Step, Vacant) = (aPbData.Step, aPbData.Vacant);

    public int CompareTo(SVacantEvent? aOther) => Step.CompareTo(aOther?.Step ?? int.MinValue);
}
