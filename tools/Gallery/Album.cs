using tern.Game;
using Tern.Driver;
using Tern.GameServer.People;

namespace Tern.Gallery;

/// <summary>The card album of somebody who has collected for a while.</summary>
internal static class Album
{
    private static SThemeCollectSystem Own => SThemeCollectSystem.Inst;

    public static void Open(GameDriver driver, Func<Task> window)
    {
        Live.OpenHall(driver, 30, Collect);
        Live.Show(driver, window);
        driver.Pass(2);
    }

    public static Task OpenSet(int set) => SThemeCollectInfoWindow.Open(Own.Themes[0].Childs[set]);

    public static Task Visit() => SClientCfg.Inst.ShowOtherPlayerThemeCollect(Neighbours.All.First(static person => person.Union != null).AccountId);

    public static Task OpenPack(string pack)
    {
        var package = SRewardPackage.Create([new SRewardThemeCardPackage(pack, 1)]);
        package.Unpack(7);
        SPlayer.Inst.ClaimRewards(package.TotalRewards);
        return SClientCfg.Inst.GainThemeCollectPacakge(package, false);
    }

    /// <summary>A complete set, and from each further one fewer cards, some of them twice.</summary>
    private static void Collect()
    {
        SPlayer.Inst.AddTicket(128);
        foreach (var child in Own.Themes[0].Childs)
            foreach (var card in child.Cards.Take(11 - 2 * child.Id)) Own.AddCard(new SRewardThemeCard(card.Uid, 1 + card.Config.Id % 3 / 2));
    }
}
