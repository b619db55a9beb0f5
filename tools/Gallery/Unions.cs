using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine.Ui;
using Tern.GameServer.People;
using Tern.Pbs;

namespace Tern.Gallery;

/// <summary>The page of unions and the windows around it.</summary>
internal static class Unions
{
    private const int Others = 17;

    private static SViewCtl Flow => SViewCtl.Inst;

    /// <summary>As somebody without a union, on one of the tabs.</summary>
    public static void OpenPage(GameDriver driver, string tab, string typed = "")
    {
        Enter(driver);
        driver.Tap(tab);
        if (typed.Length == 0) return;
        driver.Pass(0.3);
        ((UiTextInput)UiRoot.Current.Find("inputSearch")!).Text = typed;
        driver.Tap("buttonSearch");
    }

    /// <summary>As the leader of one.</summary>
    public static void OpenOwn(GameDriver driver, string tab, Action? then = null)
    {
        Enter(driver);
        // The server knows nothing of this union, and would say so.
        SHttp.Carrier = new Silence();
        SPlayer.Inst.SetupUnion(Record());
        driver.Pass(0.3);
        driver.Tap(tab);
        then?.Invoke();
    }

    public static void OpenInfo() => SUnionTeamInfoView.Open(SPlayer.Inst.Union!);

    public static void OpenSettings() => SUnionChangeBadgeLvWindow.Open().Forget();

    public static void OpenRemoval() => SUnionLeaveConfirmView.Open(SUnionQuestion.Remove(SPlayer.Inst.Union!.members.Values.First()));

    private static void Enter(GameDriver driver)
    {
        Live.OpenHall(driver, 30, static () => SPlayer.Inst.AddCoin(12480));
        Flow.HallView.ScrollToPage(3, false);
        driver.Pass(0.3);
    }

    private static PbUnion Record()
    {
        var record = new PbUnion { UnionId = 1, Name = "Sunny Corner", Badge = 4018, RequireLv = 10, MemberCount = Others + 1, MemberMaxCount = 30, HelpTimes = 64 };
        foreach (var person in Neighbours.All.Take(Others))
            Add(person.AccountId, person.Name, person.Avatar, person.FirstLevel, person.HasColourName, person.Id % 5);
        Add(SPlayer.Inst.AccountId, "", "", 29, false, 1);
        return record;

        void Add(long id, string name, string avatar, int level, bool colour, int helps)
        {
            var info = new PbPlayerInfo { AccountId = id, Name = name, Avatar = avatar, WinLv = level, ColorName = colour };
            record.Members[SUnion.KeyOf(id)] = new() { AccountId = id, Identity = name.Length == 0 ? SUnionMember.Leader : 0, HelpTimes = 3 * helps, PlayerInfo = info };
            if (record.Appeals.Count < 6 || name.Length == 0)
                record.Appeals[SUnion.KeyOf(id)] = new() { AccountId = id, CreateAt = STime.ServerNowAt() - 60 * helps, HelpTimes = helps };
        }
    }

    /// <summary>Nobody answers.</summary>
    private sealed class Silence : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            Task.FromException<HttpResponseMessage>(new HttpRequestException("Nobody is there."));
    }
}
