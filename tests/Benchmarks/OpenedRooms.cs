using System.Diagnostics;
using Microsoft.Xna.Framework.Graphics;
using Quill.Common;
using tern.Game;
using Tern.Engine.Ui;

namespace Tern.Benchmarks;

/// <summary>The rooms to furnish, each full of furniture.</summary>
internal static class OpenedRooms
{
    /// <summary>Milliseconds from the press on a floor to its room on the screen, which waits for its pictures; the longest of all rooms.</summary>
    public static double Measure(string data)
    {
        var longest = 0.0;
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
                while (UiRoot.Current.PointOf("GoProgressValue") == null) RestingHall.Frame(driver, target);
                longest = Math.Max(longest, Stopwatch.GetElapsedTime(started).TotalMilliseconds);
                SHomeDecorationWindow.Inst.Hide();
                driver.Pass(1);
            }
        });
        return longest;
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
