namespace tern.Game;

/// <summary>A member and the place that the member's level gives.</summary>
internal sealed record SUnionPlace(SUnionMember Member, int Rank)
{
    public static List<SUnionPlace> Of(SUnion union) => [.. union.SortMembers.Select(static (member, index) => new SUnionPlace(member, index + 1))];
}

/// <summary>Writes the rows that tell of unions and their members.</summary>
internal static class SUnionRows
{
    private static SPlayer Player => SPlayer.Inst;

    /// <summary>The player knows their own name best.</summary>
    public static string NameOf(SPlayerInfo info) =>
        info.AccountId != Player.AccountId ? info.Name : Player.Name.Length > 0 ? Player.Name : SLocalization.Inst.GetText("racingshow.you");

    public static void Fill(SUnion union, SUIUnionRow row)
    {
        row.m_imageBadge.Picture = SViewCtl.GetUnionFlag(union.badge);
        row.m_textName.Text = union.name;
        row.m_textMembers.Text = Count(union);
        row.m_buttonJion.Command = new UiCommand(() => SUnionTeamInfoView.Open(union));
    }

    public static void Fill(SUnionPlace place, SUIMemberRow row)
    {
        var (member, info) = (place.Member, place.Member.playerInfo);
        row.m_whose.Set(member.accountId == Player.AccountId);
        row.m_imageRanking.Picture = SViewCtl.GetRankingImage(place.Rank);
        row.m_textRanking.Text = $"{place.Rank}";
        row.m_textRanking.Style = SViewCtl.GetRankingColor(place.Rank) with { Size = row.m_textRanking.Style.Size };
        row.m_imageHead.Picture = SViewCtl.GetHeadImageByUid(member.accountId == Player.AccountId ? Player.Avatar : info.Avatar);
        SViewCtl.SetTextAutoColorName(row.m_textName, NameOf(info), info.ColorName);
        row.m_textHelps.Text = $"{member.helpTimes}";
        row.m_textLevel.Text = $"{info.WinLv}";
    }

    public static string Count(SUnion union) => $"{union.memberCount}/{union.memberMaxCount}";
}
