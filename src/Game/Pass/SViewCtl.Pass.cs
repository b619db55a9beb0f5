namespace tern.Game;

// The pass: what its screens ask for, done by its model.
public sealed partial class SViewCtl
{
    public SPassEventView PassEventView => uiPassEvent.View<SPassEventView>();

    public Task PassEventLoad() => SCommandService.Inst.LoadPassEvent();

    /// <summary>Ends with the player's pass, once the server knows it. It counts from the start.</summary>
    public Task<SPassEventInstance?> PassEventJoin() => SPassEvent.Inst.Join();

    /// <param name="aLv">Counted from 1.</param>
    public bool PassEventReceiveRewards(int aLv) => SPassEvent.Inst.ReceiveRewards(aLv);

    /// <param name="aLv">Counted from 1.</param>
    public bool PassEventReceivePremiumRewards(int aLv) => SPassEvent.Inst.ReceivePremiumRewards(aLv);

    /// <summary>Ends the pass and pays its coins.</summary>
    public bool PassEventSettle() => SPassEvent.Inst.Settle();
}
