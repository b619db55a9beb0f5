using Google.Protobuf;
using Microsoft.Xna.Framework.Graphics;
using Quill.Common;
using tern.Game;
using Tern.Engine.Ui;
using Tern.Pbs;

namespace Tern.Benchmarks;

/// <summary>The ranking of a season with all its rows, through which a finger moves.</summary>
internal static class FullRanking
{
    private const int Players = 400;
    private const float Step = 150;

    /// <param name="Milliseconds">Processor time of a frame that scrolls, beyond that of one at rest.</param>
    /// <param name="Rows">Made while it scrolls.</param>
    public sealed record Cost(double Milliseconds, int Rows);

    public static Cost Measure(string data)
    {
        Cost? cost = null;
        RestingHall.Open(data, driver =>
        {
            using var target = new RenderTarget2D(driver.Display.Device, 540, 1080);
            SStorage.Inst.SaveFile("playerStarRanking.dat", Season().ToByteArray());
            SViewCtl.Inst.HallView.ScrollToPage(4, false);
            driver.Pass(2);
            var list = (UiList)UiRoot.Current.Find("goGlobalPlayerList")!;
            var items = new HashSet<UiNode>();
            // The first way through lets everything be compiled and drawn once.
            Scroll();
            var known = items.Count;
            cost = new Cost(Scroll(), items.Count - known);

            // A frame at rest after each one that scrolls: what else the machine does falls on both.
            double Scroll()
            {
                list.ScrollTo(0, 0);
                var more = new List<double>();
                while (list.Offset < list.MaxOffset - Step)
                {
                    list.Offset += Step;
                    var scrolled = RestingHall.Frame(driver, target).Milliseconds;
                    more.Add(scrolled - RestingHall.Frame(driver, target).Milliseconds);
                    items.UnionWith(list.Children);
                }
                more.Sort();
                return more[more.Count / 2];
            }
        });
        return cost!;
    }

    private static PbPlayerStarRanking Season()
    {
        var season = new PbPlayerStarRanking { Uid = "now", EndAt = STime.ServerNowAt() + STime.SEC_PER_DAY };
        for (var rank = 1; rank <= Players; rank++)
            season.Players.Add(new PbStarRankingPlayer
            {
                Member = new() { MemberKey = 1000 + rank, Rank = rank, Score = 9000 - rank },
                Player = new() { Name = $"Ada {rank}", Avatar = $"a{1000 + rank % 12}", ColorName = rank % 17 == 0, Union = rank % 3 == 0 ? null : new() { UnionId = 1, Name = "Night Owls" } },
            });
        return season;
    }
}
