namespace tern.Game;

/// <summary>A member and the place that the member's level gives.</summary>
internal sealed record SUnionPlace(SUnionMember Member, int Rank)
{
    public static List<SUnionPlace> Of(SUnion union) => [.. union.SortMembers.Select(static (member, index) => new SUnionPlace(member, index + 1))];
}

/// <summary>A member in the list of the own union, with the way to their album.</summary>
internal static class SUnionMyTeamItemView
{
    private static SPlayer Player => SPlayer.Inst;

    public static void SetData(SUnionPlace place, SUIUnionMyTeamItem row)
    {
        Fill(place, row);
        var account = place.Member.accountId;
        row.m_has.SelectedPage = account != Player.AccountId && SHallFeatures.Find(EGuideType.ThemeShow) is { IsActive: true } ? SUIUnionMyTeamItem.has_album : SUIUnionMyTeamItem.has_none;
        row.m_buttonTheme.Command = new UiCommand(() => SClientCfg.Inst.ShowOtherPlayerThemeCollect(account));
    }

    /// <summary>Who it is, as also the card of a union tells.</summary>
    public static void Fill(SUnionPlace place, SUIUnionMyTeamItem row)
    {
        var (member, info) = (place.Member, place.Member.playerInfo);
        var isOwn = member.accountId == Player.AccountId;
        row.m_whose.Set(isOwn);
        row.m_imageRanking.Picture = SViewCtl.GetRankingImage(place.Rank);
        row.m_textRanking.Text = $"{place.Rank}";
        row.m_textRanking.Style = SViewCtl.GetRankingColor(place.Rank) with { Size = row.m_textRanking.Style.Size };
        SViewCtl.LoadHeadImageByUid(row.m_imageHead.m_icon, SListedPlayer.Avatar(isOwn, info.Avatar));
        SViewCtl.SetTextAutoColorName(row.m_textName, SListedPlayer.Name(isOwn, info.Name), info.ColorName);
        row.m_textHelps.Text = $"{member.helpTimes}";
        row.m_textLevel.Text = $"{info.WinLv}";
    }
}
