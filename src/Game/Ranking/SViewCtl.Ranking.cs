namespace tern.Game;

// The rankings of the seasons: at hand at once wherever one has been seen before.
public sealed partial class SViewCtl
{
    public SRankingView RankingView => uiRanking.View<SRankingView>();

    public Task<SPlayerStarRanking> RankingPlayerTop() => SPlayerStarRanking.Current();

    public Task<SPlayerStarRanking> RankingPrevPlayerTop() => SPlayerStarRanking.Prev();

    public Task<IReadOnlyList<SPlayerStarRankingHistory>> RankingPlayerHistory() => SPlayerStarRankingHistory.Historys();

    public Task<SUnionStarRanking> RankingUnionTop() => SUnionStarRanking.Current();

    public Task<SUnionStarRanking> RankingPrevUnionTop() => SUnionStarRanking.Prev();
}
