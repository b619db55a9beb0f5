namespace tern.Game;

/// <summary>How the ranking of a cup looks.</summary>
/// <param name="Top">Where its list begins.</param>
/// <param name="ScoreIcon">What the players collect.</param>
/// <param name="Pack">The bag that a rank wins.</param>
public sealed record SCupLook(float Top, string ScoreIcon, Func<int, string> Pack)
{
    public static readonly SCupLook Stars = new(516, "icons/icons/icon_listar", SViewCtl.GetStarRankingImage);
    public static readonly SCupLook Streak = new(622, "icons/icons/icon_shelldash", SViewCtl.GetWinStreakRankingImage);
}

/// <summary>A row of the ranking, ready to be shown: scrolling only hands it over.</summary>
internal sealed class SCupRow
{
    /// <summary>The place that nobody has taken yet.</summary>
    public static readonly SCupRow Search = new();

    private SCupRow() => Page = SUICupRow.whose_search;

    public SCupRow(SCupMember aMember, bool aIsOwn, List<SReward> aPrize, SCupLook aLook)
    {
        var (rank, player) = (aMember.Member.Rank, aMember.Player);
        Page = aIsOwn ? SUICupRow.whose_own : rank == 1 ? SUICupRow.whose_first : SUICupRow.whose_other;
        (Rank, RankStyle, Medal) = ($"{rank}", SViewCtl.GetRankingColor(rank), SViewCtl.GetRankingImage(rank));
        Name = SListedPlayer.Name(aIsOwn, player.Name);
        Avatar = SListedPlayer.Avatar(aIsOwn, player.Avatar);
        (IsColorName, Union) = (player.ColorName, (aIsOwn ? SPlayer.Inst.Union?.name : player.Union?.Name) ?? "");
        (Score, ScoreIcon, Pack) = ($"{aMember.Member.Score}", aLook.ScoreIcon, aLook.Pack(rank));
        Prize = aPrize;
    }

    public string Page { get; }
    public bool IsOwn => Page == SUICupRow.whose_own;
    public string Rank { get; } = "";
    public TextStyle RankStyle { get; } = SViewCtl.GetRankingColor(0);
    public string Medal { get; } = "";
    public string Name { get; } = "";
    public bool IsColorName { get; }
    public string? Avatar { get; }

    /// <summary>Empty for who is in none.</summary>
    public string Union { get; } = "";
    public string Score { get; } = "";
    public string ScoreIcon { get; } = "";
    public string Pack { get; } = "";
    public List<SReward> Prize { get; } = [];
}
