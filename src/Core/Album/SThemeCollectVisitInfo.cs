namespace tern.Game;

/// <summary>The album of another player, who has it, and their union if they are in one.</summary>
public sealed record SThemeCollectVisitInfo(SThemeCollectSystem ThemeCollectSystem, PbPlayerInfo PlayerInfo, PbUnionInfo? UnionInfo)
{
    /// <summary>Shows the visited cards in an album as this game knows it.</summary>
    public static SThemeCollectVisitInfo Of(PbThemeCollectVisitResponse aReply)
    {
        var album = new SThemeCollectSystem();
        album.Setup(aReply.ThemeCollectSystem);
        return new(album, aReply.PlayerInfo ?? new(), aReply.UnionInfo);
    }
}
