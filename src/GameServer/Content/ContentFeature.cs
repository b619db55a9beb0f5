namespace Tern.GameServer;

/// <summary>Sends levels that a game doesn't have yet, page by page.</summary>
internal sealed class ContentFeature : IServerFeature
{
    private const int LongestPage = 200;

    public IEnumerable<ServerAnswer> Answers => [ServerAnswer.To(SConfigCommands.Sync, Sync)];

    private static PbLevelConfigSyncResponse Sync(ServerCall call, PbLevelConfigSyncRequest request)
    {
        var content = call.World.Content;
        var reply = new PbLevelConfigSyncResponse { LevelVersionPackage = content.LevelVersion, Completed = true };
        var held = request.Version?.Num ?? 0;
        if (content.LevelVersion.Version is not { } offered || offered.Num <= held) return reply;
        var limit = Math.Clamp(request.Limit, 1, LongestPage);
        var page = content.LevelsSince(held).Skip(Math.Max(request.Skip, 0)).Take(limit + 1).ToList();
        foreach (var (number, level) in page.Take(limit)) reply.Levels[number] = level;
        reply.Completed = page.Count <= limit;
        return reply;
    }
}
