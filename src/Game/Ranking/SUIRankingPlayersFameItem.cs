using System.Globalization;

namespace tern.Game;

public partial class SUIRankingPlayersFameItem
{
    internal const string Nobody = "-";

    /// <summary>The best of the season that is in view; the player stands there under the name of today.</summary>
    public void SetRankingTopData(IReadOnlyList<SStarRankingPlayer> aPlayers) => Show(aPlayers, true);

    /// <summary>A season that is over, as it was.</summary>
    public void SetData(SPlayerStarRankingHistory aSeason)
    {
        m_when.SelectedPage = when_past;
        m_textTitle.Text = DateTimeOffset.FromUnixTimeSeconds(aSeason.EndAt).UtcDateTime.ToString("MMM yyyy", CultureInfo.InvariantCulture);
        Show(aSeason.Players, false);
    }

    private void Show(IReadOnlyList<SStarRankingPlayer> players, bool isNow)
    {
        (SUIRankPodium Place, UiText Score)[] places = [(m_place1, m_textScore1), (m_place2, m_textScore2), (m_place3, m_textScore3)];
        foreach (var (i, (place, score)) in places.Index())
        {
            var player = players.ElementAtOrDefault(i);
            place.Show(player, isNow);
            score.Text = player?.Member.Score.ToString("N0", SLocalization.Inst.CultureInfo) ?? Nobody;
        }
    }
}

public partial class SUIRankPodium
{
    private long shown;

    /// <param name="aRow">None for a place that nobody has taken.</param>
    /// <param name="aIsNow">The player's own name and portrait are those of today.</param>
    internal void Show(SStarRankingPlayer? aRow, bool aIsNow)
    {
        var isOwn = aIsNow && aRow?.Member.MemberKey == SPlayer.Inst.AccountId;
        SViewCtl.SetTextAutoColorName(m_textName, SListedPlayer.Name(isOwn, aRow?.Player.Name ?? SUIRankingPlayersFameItem.Nobody), aRow?.Player.ColorName ?? false);
        if (aRow == null) m_avatar.Picture = null;
        else SViewCtl.LoadHeadImageByUid(m_avatar.m_icon, SListedPlayer.Avatar(isOwn, aRow.Player.Avatar));
        m_textUnionName.Text = aRow?.Player.Union?.Name ?? "";
        m_union.Set(aRow?.Player.Union == null);
        SUIRankRow.ShowAlbum(m_avatar, m_buttonPlayer, shown = aRow?.Member.MemberKey ?? 0);
    }

    partial void OnBound() => SUIRankRow.LeadToAlbum(m_avatar, m_buttonPlayer, () => shown);
}
