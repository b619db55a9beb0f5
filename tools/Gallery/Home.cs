using tern.Game;
using Tern.Driver;

namespace Tern.Gallery;

/// <summary>The house of somebody who has finished the first room and works in the second.</summary>
internal static class Home
{
    private static SHomeDecorationSystem Own => SHomeDecorationSystem.Inst;

    public static void Open(GameDriver driver, Func<Task> window)
    {
        Live.OpenHall(driver, 30, Work);
        Live.Show(driver, window);
        driver.Pass(10);
    }

    public static Task OpenRoom(int room) => SHomeDecorationWindow.Open(Own.SortRooms[room], room);

    public static async Task OpenPieces()
    {
        await OpenRoom(0);
        SHomeDecorationWindow.Inst.ShowFurnitureInBuyView(Own.FindPosition("r1", "p6")!);
    }

    private static void Work()
    {
        SPlayer.Inst.AddFurniturePoint(60);
        var (first, second) = (Own.SortRooms[0], Own.SortRooms[1]);
        Furnish(first, 0);
        second.Unlock();
        Furnish(second, 4);
        Own.SortRooms[2].Unlock();
    }

    private static void Furnish(SHomeDecorationRoom room, int left)
    {
        room.Enter();
        room.Clean();
        while (room.Positions.Count - room.FurnitureCount > left)
            if (!room.Positions.Values.First(static place => place is { IsEmpty: true, Unlocked: true }).Furnitures[0].Buy()) return;
    }
}
