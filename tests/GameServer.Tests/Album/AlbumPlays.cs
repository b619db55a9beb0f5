using tern.Game;

namespace Tern.Tests;

/// <summary>What the player of the drift test does with the album.</summary>
internal static class AlbumPlays
{
    public static IReadOnlyList<DriftPlay> All { get; } =
    [
        new("claim sets", 2, static (_, _) =>
        {
            foreach (var child in SThemeCollectSystem.Inst.Themes.SelectMany(static theme => theme.Childs)) child.Receive();
        }),
        new("open a box", 3, static (_, random) => SThemeCollectSystem.Inst.OpenBox(random.Next(4))),
        new("swap doubles", 2, static (_, _) => SThemeCollectSystem.Inst.ConvertibleCards2Ticket()),
    ];
}
