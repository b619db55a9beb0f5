namespace Tern.GameServer;

/// <summary>All features of the server. A new one joins by its line here.</summary>
public static class ServerFeatures
{
    public static readonly IReadOnlyList<IServerFeature> All =
    [
        new AccountFeature(),
        new SupportDesk(),
        new LevelFeature(),
        new ContentFeature(),
        new DailyChallengeFeature(),
        new ContestFeature(),
        new PassFeature(),
        new LogFeature(),
        new ShopFeature(),
        new UnionFeature(),
        new AlbumFeature(),
        new RankingFeature(),
    ];

    internal static readonly IReadOnlyDictionary<string, ServerAnswer> Answers =
        All.SelectMany(static feature => feature.Answers).ToDictionary(static answer => answer.Path);
}
