namespace tern.Game;

/// <summary>A union in a list.</summary>
internal static class SUnionItemView
{
    public static void SetData(SUnion union, SUIUnionItem row)
    {
        row.m_imageBadge.Show(SViewCtl.GetUnionFlagSprite(union.badge));
        row.m_textName.Text = union.name;
        row.m_textMembers.Text = Count(union);
        row.m_buttonJion.Command = new UiCommand(() => SUnionTeamInfoView.Open(union));
    }

    public static string Count(SUnion union) => $"{union.memberCount}/{union.memberMaxCount}";
}
