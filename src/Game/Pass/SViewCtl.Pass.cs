namespace tern.Game;

// The pass: what its screens ask for, done by its model.
public sealed partial class SViewCtl
{
    public SPassEventView PassEventView => uiPassEvent.View<SPassEventView>();

    public bool PassEventJoin() => SPassEvent.Inst.Join();

    /// <param name="aLv">Counted from 1.</param>
    public bool PassEventReceiveRewards(int aLv) => SPassEvent.Inst.ReceiveRewards(aLv);

    /// <param name="aLv">Counted from 1.</param>
    public bool PassEventReceivePremiumRewards(int aLv) => SPassEvent.Inst.ReceivePremiumRewards(aLv);

    /// <summary>Ends the pass and pays its coins; the next one begins at once.</summary>
    public bool PassEventSettle()
    {
        if (!SPassEvent.Inst.Settle()) return false;
        PassEventJoin();
        return true;
    }
}
