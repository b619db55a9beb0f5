namespace tern.Game;

// The steps of a level: back rows that shrink, and deals that turn unhelpful.
public sealed partial class SGame
{
    public int VacantStep { get; private set; }
    public SSortPool<SVacantEvent> VacantEvents { get; private set; } = [];

    /// <summary>Due events that have found no box yet.</summary>
    public SSortPool<SVacantEvent> WaitingVacantEvents { get; private set; } = [];

    public int EventStep { get; private set; }
    public SSortPool<int> UnsolubleEvents { get; private set; } = [];

    /// <summary>A back row is about to be dealt; a due event may leave it fewer slots for good.</summary>
    public bool TryTriggerVacantEvent(SBoxCtl aBoxCtl)
    {
        VacantStep++;
        while (VacantEvents.Count > 0 && VacantEvents[0].Step <= VacantStep)
        {
            var due = VacantEvents.Dequeue()!;
            WaitingVacantEvents.Add(due);
            logger.DebugFormat("Vacant Event Waiting: S={0} V={1}", due.Step, due.Vacant);
        }
        foreach (var waiting in WaitingVacantEvents)
        {
            var slots = 3 - waiting.Vacant;
            if (slots >= aBoxCtl.SlotCount) continue;
            logger.DebugFormat("Vacant Event Trigger: {0}({1}) {2}->{3}", aBoxCtl.logicUid, aBoxCtl.uid, aBoxCtl.SlotCount, slots);
            aBoxCtl.UpdateSlots(slots, false);
            WaitingVacantEvents.Remove(waiting);
            return true;
        }
        return false;
    }

    public void TriggerEvent(SBoxCtl aBoxCtl) => EventStep++;

    private void genEvents()
    {
        EventStep = VacantStep = 0;
        VacantEvents = [];
        VacantEvents.AddRange(LevelConfig.vacantEvents);
        WaitingVacantEvents = [];
        UnsolubleEvents = [];
        UnsolubleEvents.AddRange(LevelConfig.unsolubleEvents);
    }
}
