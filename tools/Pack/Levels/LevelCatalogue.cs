/*
 * Fills the game configuration with two lists: the main levels in three forms each, and the loop
 * levels in one. The local List walks the places from 1 up to the count that IContentNames gives
 * and builds the level numbers with LevelRecipe.Number. It reports missing levels to the context
 * while the loops in Fill draw from it.
 */
using Tern.Pbs;

namespace Tern.Pack;

/// <summary>Lists the levels in the order in which they are played: the names of their recipes tell it.</summary>
public static class LevelCatalogue
{
    private const string Group = "g0";

    /// <summary>The first levels are the same for everybody; the later ones follow the player.</summary>
    private const int SameForAll = 9;

    private const int HardLoopEvery = 5;

    public static void Fill(PbGameConfig game, IContentNames names, PackContext context)
    {
        var group = new PbGroupConfig { Uid = Group };
        foreach (var (place, numbers) in List("design", 3))
        {
            // Places 1 to 9 are Normal, and Auto begins at 10.
            var difficulty = place <= SameForAll ? ELevelDifficulty.Normal : ELevelDifficulty.Auto;
            group.Levels.Add(new PbGroupLevelConfig { Id = place, Uid = $"lv{place}", Diffcs = { numbers }, DefDiffc = (int)difficulty });
        }
        game.GroupPacakge = new() { Groups = { [Group] = group } };

        game.LoopLevelPackage = new();
        foreach (var (place, numbers) in List("loop", 1))
        {
            // Places 5, 10, 15 and so on are hard.
            var difficulty = place % HardLoopEvery == 0 ? ELevelDifficulty.Hard : ELevelDifficulty.Normal;
            game.LoopLevelPackage.Levels.Add(new PbLoopLevelConfig { LevelNumber = numbers[0], Difficulty = (int)difficulty });
        }

        IEnumerable<(int Place, string[] Numbers)> List(string kind, int forms)
        {
            var count = names.CountLevels(kind);
            if (count == 0) context.Error("levels", 1, $"there is no {kind} level");
            for (var place = 1; place <= count; place++)
            {
                // Design place 12 gives 1012, 2012 and 3012; loop place 5 gives only 4005.
                string[] numbers = [.. Enumerable.Range(0, forms).Select(form => LevelRecipe.Number(kind, place, form))];
                foreach (var number in numbers.Where(number => !names.HasLevel(number)))
                    context.Error($"levels/{kind}-{place:00}.json", 1, $"level {number} is missing: {kind} levels count from 1 without a gap, and need {forms} forms");
                // A place with missing levels is still handed on, so that later gaps are reported
                // in the same run.
                yield return (place, numbers);
            }
        }
    }
}
