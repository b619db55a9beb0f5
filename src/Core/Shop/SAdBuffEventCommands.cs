/*
 * Ties the two requests of the ad offer to SAdBuffEvent: OnOpened or OnActivated carries out the
 * effect, and CheckRules answers ConditionNotMet while the rules are unknown or the player's
 * conditions aren't met.
 */
namespace tern.Game;

/// <summary>The buff for a watched ad.</summary>
public static class SAdBuffEventCommands
{
    public static readonly SCommandRow<PbAdBuffEventOpenRequest, PbAdBuffEventOpenResponse> Open = new(SCommand.CMD_ADBUFFEVENT_OPEN,
        static (_, _) => SAdBuffEvent.Inst.OnOpened(), static (_, _) => SAdBuffEvent.Inst.CheckRules())
    { HasHappened = true };

    public static readonly SCommandRow<PbAdBuffEventActivateRequest, PbAdBuffEventActivateResponse> Activate = new(SCommand.CMD_ADBUFFEVENT_ACTIVATE,
        static (_, _) => SAdBuffEvent.Inst.OnActivated(), static (_, _) => SAdBuffEvent.Inst.CheckRules())
    { HasHappened = true };
}
