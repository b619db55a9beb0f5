namespace tern.Game;

// What players do with unions. Whatever changes one at once is checked and paid together with its command.
public sealed partial class SViewCtl
{
    public SUnionView UnionView => uiUnion.View<SUnionView>();

    public SUnionTeamInfoView UnionTeamInfoView => uiUnionTeamInfo.View<SUnionTeamInfoView>();

    /// <summary>Founds a union. Its price is taken at once, and comes back when the server refuses.</summary>
    /// <returns>The player's union after the answer; none when there is none.</returns>
    public async Task<SUnion?> UnionCreate(string aName, int aBadge, int aRequireLv)
    {
        Tell(await SCommandService.Inst.CmdUnionCreate(aName, aBadge, aRequireLv), "union.creat.failed");
        return SPlayer.Inst.Union;
    }

    /// <returns>The player's union after the answer; none when there is none.</returns>
    public async Task<SUnion?> UnionJoin(int aUnionId)
    {
        Tell(await SCommandService.Inst.CmdUnionJoin(aUnionId), "tip.failed");
        return SPlayer.Inst.Union;
    }

    /// <summary>Changes badge and lowest level of the player's union, for one price; false when that is not possible.</summary>
    public bool UnionSet(int aBadge, int aRequireLv)
    {
        if (SPlayer.Inst.Union is not { } union) return false;
        var asked = SCommandService.Inst.CmdUnionSet(union.name, aBadge, aRequireLv);
        if (asked.IsCompletedSuccessfully && asked.Result == null) return false;
        Settle(asked).Forget();
        return true;

        async Task Settle(Task<CmdResponseMessage<PbUnionSetResponse>?> reply) => Tell(await reply, "union.creat.failed");
    }

    public bool UnionDismiss() => SPlayer.Inst.Union is { } union && SCommandService.Inst.CmdUnionDismiss(union.unionId);

    public bool UnionLeave() => SPlayer.Inst.Union is { } union && SCommandService.Inst.CmdUnionLeave(union.unionId);

    public bool UnionKick(long aMemberAccountId) => SPlayer.Inst.Union is { } union && SCommandService.Inst.CmdUnionKick(union.unionId, aMemberAccountId);

    /// <summary>Asks the union for lives.</summary>
    public bool UnionAppeal() => SPlayer.Inst.Union is { } union && SCommandService.Inst.CmdUnionAppeal(union.unionId);

    /// <summary>Gives a life to a member who has asked.</summary>
    public bool UnionHelp(long aTargetAccountId) => SPlayer.Inst.Union is { } union && SCommandService.Inst.CmdUnionHelp(union.unionId, aTargetAccountId);

    /// <summary>Unions to choose from; none when nobody answers.</summary>
    public async Task<List<SUnion>?> UnionList() => Read((await SCommandService.Inst.CmdUnionList())?.Unions);

    /// <summary>Unions of that name; none when nobody answers.</summary>
    public async Task<List<SUnion>?> UnionFind(string aKeywords) => Read((await SCommandService.Inst.CmdUnionFind(aKeywords))?.Unions);

    private static List<SUnion>? Read(IEnumerable<PbUnion>? records) => records?.Select(static record =>
    {
        var union = new SUnion();
        union.Setup(record);
        return union;
    }).ToList();

    /// <summary>Says why the server refused, where it did.</summary>
    private void Tell<TReply>(CmdResponseMessage<TReply>? reply, string failure) where TReply : class, Google.Protobuf.IMessage<TReply>, new()
    {
        if (reply is { Success: true } or { IsPending: true }) return;
        addTip(SLocalization.Inst.GetText((ECode?)reply?.PbResponse.Code switch
        {
            ECode.NameExist => "union.creat.taken",
            ECode.MemberLimited => "unionteaminfo.full",
            _ => failure,
        }));
    }
}
