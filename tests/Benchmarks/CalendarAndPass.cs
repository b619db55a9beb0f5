/*
 * Measures how long the calendar of challenges and then the pass take to show their first picture,
 * and what scrolling the pass allocates. Both events get their data before their windows open.
 * Open times a call and adds the frame after it; Scroll averages the bytes of 55 frames.
 */
using System.Diagnostics;
using Microsoft.Xna.Framework.Graphics;
using Quill.Common;
using tern.Game;
using Tern.Engine.Ui;
using Tern.Pbs;

namespace Tern.Benchmarks;

/// <summary>The month of challenges and the pass come up for the first time, and a finger moves through the pass.</summary>
internal static class CalendarAndPass
{
    private const int Frames = 55;

    /// <param name="Calendar">Milliseconds until its first picture.</param>
    /// <param name="Pass">The same of the pass.</param>
    /// <param name="Bytes">Allocated in a frame that scrolls the pass.</param>
    public sealed record Cost(double Calendar, double Pass, double Bytes);

    public static Cost Measure(string data)
    {
        Cost? cost = null;
        RestingHall.Open(data, driver =>
        {
            using var target = new RenderTarget2D(driver.Display.Device, 540, 1080);
            var today = STime.NowDate();
            SDailyChallengeEvent.Inst.Setup(new PbDailyChallengeEvent { CurrentYear = today.Year, CurrentMonth = today.Month });
            SPassEvent.Inst.Setup(new PbPassEvent { Open = true, Config = SGameConfig.Inst.PassEventConfig.PbData });
            SPassEvent.Inst.Check();
            var calendar = Open(() => SSeasonDailyChallengeFrameWindow.Open().Forget());
            driver.Pass(1);
            SSeasonDailyChallengeFrameWindow.Inst.Hide(true);
            var pass = Open(SViewCtl.Inst.uiPassEvent.Show);
            driver.Pass(1);
            var rows = (UiScroll)UiRoot.Current.Find("scrollRect")!;
            // Once through and back, so that the run that counts starts from the same end and
            // meets rows that have been shown before.
            Scroll(1);
            Scroll(-1);
            RestingHall.WaitForSecond(driver, target);
            cost = new Cost(calendar, pass, Scroll(1));

            double Open(Action open)
            {
                var started = Stopwatch.GetTimestamp();
                open();
                // The stopwatch is read before the frame runs, so the frame is counted once, by
                // its own measure.
                return Stopwatch.GetElapsedTime(started).TotalMilliseconds + RestingHall.Frame(driver, target).Milliseconds;
            }

            double Scroll(int direction)
            {
                // A MaxOffset of 1100 gives steps of 20, and 55 of them cover the whole way. Each
                // scroll goes on from where the last one ended.
                var step = rows.MaxOffset / Frames * direction;
                return Enumerable.Range(0, Frames).Average(_ =>
                {
                    rows.Offset += step;
                    return RestingHall.Frame(driver, target).Bytes;
                });
            }
        });
        return cost!;
    }
}
