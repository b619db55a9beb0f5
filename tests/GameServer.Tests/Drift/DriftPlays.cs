using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Trials;

namespace Tern.Tests;

/// <summary>Something that players do, as the game does it. Where it isn't possible now it does nothing.</summary>
/// <param name="Name">For the report of a difference.</param>
/// <param name="Weight">How often it comes, compared with the others.</param>
/// <param name="Do">Does it; every decision is drawn from the given source.</param>
public sealed record DriftPlay(string Name, int Weight, Action<OnlineGame, Random> Do);

/// <summary>
/// What the player of the drift test does. A feature adds its own plays, in a list in its own folder, by a line in
/// <see cref="All"/>.
/// </summary>
public static class DriftPlays
{
    public static IReadOnlyList<DriftPlay> All { get; } =
    [
        .. Basics,
        .. EventPlays.All,
        .. HomePlays.All,
        .. AlbumPlays.All,
        .. UnionPlays.All,
        .. CalendarPlays.All,
        .. ShopPlays.All,
    ];

    private static SPlayer Player => SPlayer.Inst;

    private static SCommandService Commands => SCommandService.Inst;

    private static IReadOnlyList<DriftPlay> Basics =>
    [
        new("level", 12, PlayLevel),
        new("buy items", 6, static (_, random) =>
        {
            if (Pick(SGameConfig.Inst.Items.Values, random) is not { price: > 0 } item || Player.Coins < item.price) return;
            Commands.CmdLevelItemBuy(null, item.id, item.batch, item.price);
        }),
        new("buy a life", 2, static (_, _) => Commands.CmdAccountBuyLife(1)),
        new("rename", 1, static (_, random) => Commands.CmdAccountSetName($"Ada{random.Next(100)}").Forget()),
        new("avatar", 1, static (_, random) => Commands.CmdAccountSetAvatar($"a{1000 + random.Next(14)}").Forget()),
        new("watch an ad", 2, static (_, random) => Commands.CmdSaveAdRevenue("", "", "", random.Next(-1, 3) / 100.0, "")),
        new("set a value", 2, static (_, random) =>
        {
            SRemoteSetting.Inst.SetInt($"k{random.Next(5)}", random.Next());
            SRemoteSetting.Inst.Save(true);
        }),
        new("look away", 3, static (game, random) =>
        {
            Commands.CmdPause();
            game.Test.Clock.Shift(TimeSpan.FromMinutes(random.Next(1, 90)));
            Player.Tick();
            Commands.CmdResume();
        }),
    ];

    private static T? Pick<T>(IEnumerable<T> all, Random random) where T : class => all.ToList() is { Count: > 0 } list ? list[random.Next(list.Count)] : null;

    private static void PlayLevel(OnlineGame game, Random random)
    {
        if (Player.Life < 1) return;
        var level = Player.GetNextLevel();
        game.Test.Run(level.Init);
        var booster = random.Next(3) == 0 && Player.ItemCounts[EItemId.InitCardRemove] > 0;
        LevelTrial.Play(level, PlayerHabits.Average, true, _ =>
        {
            var items = new SDictionary<EItemId, int>();
            if (booster) items[EItemId.InitCardRemove] = 1;
            Commands.CmdLevelStart(level.LevelCode, items, false);
        }, (play, end) =>
        {
            if (end != ETrialEnd.Win) play.ToLoss();
            else if (random.Next(3) == 0) SLevelSettlement.Inst.LevelDoubleSettle(play, 0.01);
            else if (random.Next(3) == 0) SLevelSettlement.Inst.LevelAdSettle(play, SPowerGauge.MultipleOf(random.Next(1, 6), level.ShowDifficulty > 0));
        });
    }
}
