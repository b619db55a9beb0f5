using Quill.Common;
using tern.Game;
using Tern.GameServer.People;

namespace Tern.Tests;

/// <summary>What the player of the drift test does with unions.</summary>
internal static class UnionPlays
{
    private static SCommandService Commands => SCommandService.Inst;

    private static SUnion? Union => SPlayer.Inst.Union;

    public static IReadOnlyList<DriftPlay> All { get; } =
    [
        // Some names are taken: the price comes back.
        new("found a union", 1, static (_, random) => Commands.CmdUnionCreate(random.Next(3) == 0 ? Neighbours.Unions[0].Name : "Spoon & Jar", 4001, random.Next(50)).Forget()),
        new("join a union", 2, static (_, random) => Commands.CmdUnionJoin(random.Next(1, 70)).Forget()),
        new("change the union", 1, static (_, random) =>
        {
            if (Union is { } union) Commands.CmdUnionSet(union.name, 4001 + random.Next(32), random.Next(50)).Forget();
        }),
        new("ask for lives", 3, static (_, _) =>
        {
            if (Union is { } union) Commands.CmdUnionAppeal(union.unionId);
        }),
        new("give a life", 3, static (_, _) =>
        {
            if (Union is not { } union) return;
            union.Refresh();
            foreach (var appeal in union.appeals.Values.ToList()) Commands.CmdUnionHelp(union.unionId, appeal.accountId);
        }),
        new("use a free life", 3, static (_, _) =>
        {
            if (SPlayer.Inst.FreeLifes.Keys.FirstOrDefault() is { } key) Commands.CmdAccountClaimFreeLife(key);
        }),
        new("leave the union", 1, static (_, _) =>
        {
            if (Union is { } union && !Commands.CmdUnionLeave(union.unionId)) Commands.CmdUnionDismiss(union.unionId);
        }),
    ];
}
