namespace tern.Game;

/// <summary>A member and the place that the member's level gives.</summary>
internal sealed record SUnionPlace(SUnionMember Member, int Rank)
{
    public static List<SUnionPlace> Of(SUnion union) => [.. union.SortMembers.Select(static (member, index) => new SUnionPlace(member, index + 1))];
}

/// <summary>Writes the rows that tell of unions and their members.</summary>
internal static class SUnionRows
{
    public static void Fill(SUnion union, SUIUnionItem row)
    {
        row.m_imageBadge.Picture = SViewCtl.GetUnionFlag(union.badge);
        row.m_textName.Text = union.name;
        row.m_textMembers.Text = Count(union);
        row.m_buttonJion.Command = new UiCommand(() => SUnionTeamInfoView.Open(union));
    }

    public static void Fill(SUnionPlace place, SUIUnionMyTeamItem row)
    {
        var (member, info) = (place.Member, place.Member.playerInfo);
        var isOwn = member.accountId == SPlayer.Inst.AccountId;
        row.m_whose.Set(isOwn);
        row.m_imageRanking.Picture = SViewCtl.GetRankingImage(place.Rank);
        row.m_textRanking.Text = $"{place.Rank}";
        row.m_textRanking.Style = SViewCtl.GetRankingColor(place.Rank) with { Size = row.m_textRanking.Style.Size };
        row.m_imageHead.Picture = SListedPlayer.Avatar(isOwn, info.Avatar);
        SViewCtl.SetTextAutoColorName(row.m_textName, SListedPlayer.Name(isOwn, info.Name), info.ColorName);
        row.m_textHelps.Text = $"{member.helpTimes}";
        row.m_textLevel.Text = $"{info.WinLv}";
    }

    public static string Count(SUnion union) => $"{union.memberCount}/{union.memberMaxCount}";
}
