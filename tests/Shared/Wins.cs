using tern.Game;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>Won levels without the play: they are settled as their end does it.</summary>
internal static class Wins
{
    /// <param name="stars">1 to 3.</param>
    /// <param name="found">Things of the treasure hunt.</param>
    public static void Win(int stars = 3, int found = 0)
    {
        var log = new SLevelLog { Stars = stars };
        foreach (var row in SLevelSettlement.Events) row.Score(new SLevelWin(null!, stars, found, 1), log);
        Assert.True(SCommandService.Inst.CmdLevelWin(Code(), log.PbData, 0));
        SPlayLevel.ClearEvents();
    }

    public static void Lose() => Assert.True(SCommandService.Inst.CmdLevelLoss(Code(), new()));

    private static PbLevelCode Code() => new()
    {
        Id = SPlayer.Inst.Lv,
        ShowLv = SPlayer.Inst.Lv,
        Guid = $"{SPlayer.Inst.CmdIndex}",
        SettleMultiple = 1,
        Player = SPlayer.Inst.LevelPlayer,
        EventIds = { SPlayLevel.GetEventIds().Select(static id => (int)id) },
    };
}
