using Tern.GameServer.People;

namespace Tern.GameServer;

/// <summary>Shows the albums of players and neighbours to each other.</summary>
internal sealed class AlbumFeature : IServerFeature
{
    public IEnumerable<ServerAnswer> Answers =>
    [
        ServerAnswer.To(SThemeCollectCommands.Visit, Visit,
            static (call, request) => call.World.Profile(request.TargetAccountId) == null ? ECode.AccountNotExist : ECode.Succ),
    ];

    private static PbThemeCollectVisitResponse Visit(ServerCall call, PbThemeCollectVisitRequest request)
    {
        var (person, unions) = (Neighbours.Find(request.TargetAccountId), new Unions(call.World));
        var profile = call.World.Profile(request.TargetAccountId)!;
        return new PbThemeCollectVisitResponse
        {
            PlayerInfo = profile,
            ThemeCollectSystem = person == null ? call.World.Accounts.Saved(request.TargetAccountId)?.ThemeCollectSystem : NeighbourAlbum.Of(person, profile.Lv),
            UnionInfo = unions.Of(request.TargetAccountId) is { } union
                ? new() { UnionId = union.Id, Name = union.ShownName, Badge = union.Badge, MemberCount = unions.Members(union).Count, MemberMaxCount = union.Size }
                : null,
        };
    }
}
