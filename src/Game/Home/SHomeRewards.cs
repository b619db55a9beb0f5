using System.Numerics;

namespace tern.Game;

/// <summary>Pays the reward of a finished room, wherever the player takes it.</summary>
internal static class SHomeRewards
{
    /// <summary>The player has it at once. A room pays once.</summary>
    public static bool ReceiveRoomFinishRewards(SHomeDecorationRoom aRoom)
    {
        if (!aRoom.Receive()) return false;
        SViewCtl.Inst.HallView.Refresh();
        return true;
    }

    /// <summary>Shows what has been received: its packs are opened, and the rest flies. Ends when the last pack is collected.</summary>
    /// <param name="aRoom">The room.</param>
    /// <param name="aFrom">The place on the screen from which the reward flies.</param>
    public static Task Show(SHomeDecorationRoom aRoom, Vector2 aFrom) => SClientCfg.Inst.GainThemeCollectPacakge(aRoom.RewardPackage, true, aFrom);
}
