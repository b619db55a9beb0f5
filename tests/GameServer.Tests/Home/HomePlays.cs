using tern.Game;

namespace Tern.Tests;

/// <summary>What the player of the drift test does in the house.</summary>
internal static class HomePlays
{
    public static IReadOnlyList<DriftPlay> All { get; } =
    [
        new("work in the house", 4, static (_, random) =>
        {
            foreach (var room in SHomeDecorationSystem.Inst.SortRooms)
            {
                if (room is { Unlockable: true, Unlocked: false }) room.Unlock();
                if (!room.Unlocked) continue;
                room.Enter();
                room.Clean();
                room.Receive();
                foreach (var position in room.Positions.Values)
                {
                    if (random.Next(3) > 0) continue;
                    position.Enter();
                    var piece = position.Furnitures[random.Next(position.Furnitures.Count)];
                    if (!piece.Buy()) position.SetFurniture(piece.Uid);
                }
            }
        }),
    ];
}
