using System.Numerics;

namespace tern.Game;

/// <summary>Pays the reward of a finished room, wherever the player takes it.</summary>
internal static class SHomeRewards
{
    /// <param name="aRoom">The room. It pays once.</param>
    /// <param name="aFrom">The place on the screen from which the reward flies.</param>
    public static bool Receive(SHomeDecorationRoom aRoom, Vector2 aFrom)
    {
        if (!aRoom.Receive()) return false;
        SClientCfg.Inst.GainThemeCollectPacakge(aRoom.RewardPackage, true, aFrom).Forget();
        SViewCtl.Inst.HallView.Refresh();
        return true;
    }
}
