using System.Reflection;

namespace tern.Game;

/// <summary>Every change that a command can make, by its path. A feature joins with the class that holds its rows.</summary>
public static class SCommandTable
{
    private static readonly Type[] features =
    [
        typeof(SSessionCommands),
        typeof(SLevelCommands),
        typeof(SAccountCommands),
        typeof(SAdCommands),
        typeof(SSettingCommands),
        typeof(SConfigCommands),
        typeof(SSignInEventCommands),
        typeof(SStarTreasureChestEventCommands),
        typeof(SPassMissionEventCommands),
        typeof(SItemCollectEventCommands),
        typeof(SDailyChallengeEventCommands),
        typeof(SLevelRaceEventCommands),
        typeof(SLevelTimeEventCommands),
        typeof(SPassEventCommands),
        typeof(SWinStreakRankingEventCommands),
        typeof(SStarRankingEventCommands),
        typeof(SThemeCollectCommands),
        typeof(SHomeDecorationCommands),
        typeof(SUnionCommands),
        typeof(SRankingCommands),
        typeof(SAdBuffEventCommands),
        typeof(SPurchaseCommands),
        typeof(SVipPassEventCommands),
        typeof(SNoAdEventCommands),
    ];

    public static readonly IReadOnlyDictionary<string, SCommandRow> All = features
        .SelectMany(static feature => feature.GetFields(BindingFlags.Public | BindingFlags.Static))
        .Select(static field => field.GetValue(null)).OfType<SCommandRow>()
        .ToDictionary(static row => row.Path);
}
