using System.Diagnostics;
using Microsoft.Xna.Framework.Graphics;
using Quill.Common;
using tern.Game;
using Tern.Engine.Ui;
using Tern.Pbs;

namespace Tern.Benchmarks;

/// <summary>A star cup with its largest group: its window comes up, and a finger moves through the ranking.</summary>
internal static class FullCup
{
    private const int Members = 50;
    private const int Frames = 55;

    /// <param name="Open">Milliseconds until the first picture of the window.</param>
    /// <param name="Bytes">Allocated in a frame that scrolls.</param>
    public sealed record Cost(double Open, double Bytes);

    public static Cost Measure(string data)
    {
        Cost? cost = null;
        RestingHall.Open(data, driver =>
        {
            using var target = new RenderTarget2D(driver.Display.Device, 540, 1080);
            SStarRankingEvent.Inst.SetupInstance(Group());
            var root = SViewCtl.Inst.uiStarRankingEventShow;
            SClientCfg.Inst.SaveData(EGuideType.StarRanking);
            var started = Stopwatch.GetTimestamp();
            root.Show();
            var open = Stopwatch.GetElapsedTime(started).TotalMilliseconds + RestingHall.Frame(driver, target).Milliseconds;
            driver.Pass(1.5);
            var list = (UiList)UiRoot.Current.Find("scrollRect")!;
            Scroll(1);
            Scroll(-1);
            RestingHall.WaitForSecond(driver, target);
            cost = new Cost(open, Scroll(1));

            // Through the whole ranking, so that each row has been there before.
            double Scroll(int direction)
            {
                var step = list.MaxOffset / Frames * direction;
                return Enumerable.Range(0, Frames).Average(_ =>
                {
                    list.Offset += step;
                    return RestingHall.Frame(driver, target).Bytes;
                });
            }
        });
        return cost!;
    }

    private static PbStarRankingEventInstance Group()
    {
        var group = new PbStarRankingEventInstance { InstanceId = 1, AccountId = 1, EndAt = STime.ServerNowAt() + STime.SEC_PER_DAY, Config = SGameConfig.Inst.StarRankingEventConfig.PbData };
        for (var rank = 1; rank <= Members; rank++)
            group.Add(new PbRankingMember { MemberKey = rank == Members ? 1 : 100 + rank, Rank = rank, Score = 200 - rank }, new PbRankingPlayer { Name = $"Ada {rank}", Avatar = $"a{1000 + rank % 12}" });
        return group;
    }
}
