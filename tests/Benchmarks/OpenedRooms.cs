using System.Diagnostics;
using Microsoft.Xna.Framework.Graphics;
using Quill.Common;
using tern.Game;
using Tern.Engine.Ui;

namespace Tern.Benchmarks;

/// <summary>The rooms to furnish, each full of furniture.</summary>
internal static class OpenedRooms
{
    /// <summary>
    /// From the press on a floor to its room on the screen, which waits for its pictures; the longest way of all rooms, in
    /// milliseconds and in frames. These tell the same on a busy machine.
    /// </summary>
    public static (double Milliseconds, int Frames) Measure(string data)
    {
        var (longest, most) = (0.0, 0);
        RestingHall.Open(data, driver =>
        {
            using var target = new RenderTarget2D(driver.Display.Device, 540, 1080);
            SHomeDecorationRoomsWindow.Open().Forget();
            driver.Pass(1);
            var rooms = SHomeDecorationSystem.Inst.SortRooms;
            for (var i = 0; i < rooms.Count && Furnish(rooms[i]); i++)
            {
                var started = Stopwatch.GetTimestamp();
                SHomeDecorationWindow.Open(rooms[i], i).Forget();
                var frames = 0;
                for (; UiRoot.Current.PointOf("GoProgressValue") == null; frames++) RestingHall.Frame(driver, target);
                most = Math.Max(most, frames);
                longest = Math.Max(longest, Stopwatch.GetElapsedTime(started).TotalMilliseconds);
                SHomeDecorationWindow.Inst.Hide();
                driver.Pass(1);
            }
        });
        return (longest, most);
    }

    private static bool Furnish(SHomeDecorationRoom room)
    {
        SPlayer.Inst.AddFurniturePoint(1000);
        if (!room.Unlocked) room.Unlock();
        room.Enter();
        if (!room.Clean()) return false;
        while (!room.Completed) room.Positions.Values.First(static place => place is { IsEmpty: true, Unlocked: true }).Furnitures[0].Buy();
        return true;
    }
}
