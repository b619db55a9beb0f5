using Tern.GameServer.People;

namespace Tern.GameServer;

/// <summary>What a simulated neighbour has collected: it follows from the person and their level alone.</summary>
public static class NeighbourAlbum
{
    private const int FirstLevel = 10;
    private const double PacksALevel = 0.6;
    private const int MostCopies = 3;

    // What the draws are for.
    private const int Packs = 5;

    public static PbThemeCollectSystem Of(Person aPerson, int aLevel)
    {
        var (config, album) = (SGameConfig.Inst.ThemeCollectConfig, new PbThemeCollectSystem());
        var packs = (int)(PacksALevel * (aLevel - FirstLevel));
        for (var n = 1; n <= packs; n++)
        {
            var uid = n % 10 == 0 ? "p3" : n % 3 == 0 ? "p2" : "p1";
            if (!config.Packages.TryGetValue(uid, out var pack)) continue;
            var salt = 1 + (uint)(new Dice(aPerson.Id, n, Packs).Roll() * 999_999_999);
            foreach (var card in pack.Open(salt))
                // Further ones were swapped.
                album.Cards[card.Uid] = new() { Count = Math.Min((album.Cards.TryGetValue(card.Uid, out var known) ? known.Count : 0) + 1, MostCopies) };
        }
        foreach (var (id, theme) in config.Themes)
        {
            var sets = album.Themes[$"t{id}"] = new();
            foreach (var set in theme.Childs.Keys)
                sets.Childs[$"c{set}"] = new() { Received = config.Cards.Values.Where(card => card.Theme == id && card.Sid == set).All(card => album.Cards.ContainsKey(card.Uid)) };
        }
        return album;
    }
}
