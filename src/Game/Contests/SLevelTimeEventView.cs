using System.Numerics;

namespace tern.Game;

/// <summary>
/// The tower. A single height moves everything: the bird, the view and the lights. After wins it climbs there from where it
/// was last seen; another tower, or a fall, is shown at once.
/// </summary>
public sealed class SLevelTimeEventView : SScreen<SUILevelTimeEvent>
{
    private const float Head = 692, Foot = 600, FootOfBird = 330, Land = 312, RoofAbove = 392, FlightSeconds = 1;
    private const float Spread = 190, FanOrigin = 1180;
    private const int OpenTime = 500, FanTime = 700, FanWidth = 4, TakeOffEarly = 180, LandEarly = 200;

    private readonly List<SLevelTimeItemView> floors = [];
    private readonly TowerHeight height = new();
    private SLevelTimeEventInstance? shown;
    private int shownScore;
    private int shownFalls;

    private static SLevelTimeEvent Tower => SLevelTimeEvent.Inst;

    private static SLevelTimeEventConfig Config => Tower.Instance?.Config ?? Tower.Config;

    private SUITowerBird Bird => UI.m_bird;

    private float Ground => UI.m_content.Height - Foot;

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.m_buttonInfo.Command = new UiCommand(static () => SContest.Tower.Help(SViewCtl.Inst).Show());
        UI.m_scrollRect.Scrolled += MovePlace;
    }

    protected internal override void OnShow()
    {
        if (Tower.Instance != null) SContest.Tower.ShowHelpOnce();
        Drift(UI.m_goCloud1, 24);
        Drift(UI.m_goCloud2, 15);
        InitLevelTimeView().Forget();
    }

    protected internal override void OnHide()
    {
        Tweens.Kill(height);
        Tweens.Kill(UI.m_goCloud1);
        Tweens.Kill(UI.m_goCloud2);
    }

    protected override void OnSecond()
    {
        UI.m_time.Text = SContest.GetEventTime(Tower.OwnEndAt);
        UI.m_textInfo.Text = SLocalization.Inst.GetText(Tower.Instance is { IsEnded: true } ? "event.timeend" : "leveltime.info");
        // The hall has ended this tower, or begun the next one.
        if (shown != Tower.Instance) InitLevelTimeView().Forget();
    }

    private async Task InitLevelTimeView()
    {
        var tower = Tower.Instance;
        var (score, target) = (tower?.Score ?? 0, HeightOf(tower?.Score ?? 0));
        Build();
        var climbs = tower != null && tower == shown && tower.Falls == shownFalls && score > shownScore;
        (shown, shownScore, shownFalls) = (tower, score, tower?.Falls ?? 0);
        if (!climbs) height.Value = target;
        foreach (var floor in floors) floor.SetData(Config.Nodes[floor.Index], tower?.GetNode(floor.Index), height.Value);
        Bird.m_textValue.Text = $"{score}";
        Place();
        InitScrollViewPos(tower);
        if (!climbs)
        {
            Bird.ClipSet!.Play(IsOnFloor(target) ? "standby" : "fly standby").Forget();
            return;
        }
        await Fly(height.Value, target);
    }

    /// <summary>Up the tower, at one floor a second.</summary>
    private async Task Fly(float from, float to)
    {
        if (IsOnFloor(from))
        {
            Bird.ClipSet!.Play("fly").Forget();
            await Delay((int)(Bird.ClipSet.File.Find("fly")!.Length * 1000) - TakeOffEarly);
        }
        Bird.ClipSet!.Play("fly standby").Forget();
        await While(Tweens.Value(height, from, to, (to - from) * FlightSeconds, (moved, now) =>
        {
            var passed = (int)(now + 0.001f);
            var before = (int)(moved.Value + 0.001f);
            moved.Value = now;
            Place();
            foreach (var floor in floors) floor.Follow(shown?.GetNode(floor.Index), now);
            if (passed > before && passed <= floors.Count) floors[passed - 1].PlayReached();
            InitScrollViewPos(shown);
        }, Ease.Linear).Done);
        if (!IsOnFloor(to)) return;
        Bird.ClipSet.Play("drop").Forget();
        await Delay((int)(Bird.ClipSet.File.Find("drop")!.Length * 1000) - LandEarly);
        Bird.ClipSet.Play("standby").Forget();
    }

    /// <summary>As many floors as are configured, from the ground up.</summary>
    private void Build()
    {
        var count = Config.Nodes.Count;
        if (floors.Count == count) return;
        UI.m_floors.RemoveAll();
        floors.Clear();
        UI.m_content.Height = UI.m_floors.Height = Math.Max(UI.m_scrollRect.Height, Head + (count - 1) * SLevelTimeItemView.Height + Foot);
        for (var i = 0; i < count; i++)
        {
            var floor = new SLevelTimeItemView(i, count, ShowPopup, Claim);
            floor.UI.SetPosition(300, Ground - i * SLevelTimeItemView.Height);
            UI.m_floors.Add(floor.UI);
            floors.Add(floor);
        }
        UI.m_roof.Y = Ground - (count - 1) * SLevelTimeItemView.Height - RoofAbove;
    }

    private void Place() => Bird.SetPosition(16, Ground + FootOfBird - Bird.Height - height.Value * SLevelTimeItemView.Height);

    /// <summary>The bird is in view; after the end the highest chest that still waits.</summary>
    private void InitScrollViewPos(SLevelTimeEventInstance? tower)
    {
        var waiting = tower is { IsEnded: true } && !Tweens.IsRunning(height) ? tower.Nodes.LastOrDefault(static node => node.IsClaimable)?.Index : null;
        var middle = waiting is { } index ? Ground - index * SLevelTimeItemView.Height + 170 : Bird.Y + Bird.Height / 2;
        var end = UI.m_content.Height - UI.m_scrollRect.Height;
        UI.m_scrollRect.Offset = Math.Clamp(middle - UI.m_scrollRect.Height / 2, 0, end);
        MovePlace();
    }

    /// <summary>The land stays under the tower; the sky, far away, moves less.</summary>
    private void MovePlace()
    {
        var end = Math.Max(UI.m_content.Height - UI.m_scrollRect.Height, 1);
        UI.m_goImageBg.Y = (UI.Height - UI.m_goImageBg.Height) * Math.Clamp(UI.m_scrollRect.Offset / end, 0, 1);
        UI.m_ground.Y = Ground + Land - UI.m_scrollRect.Offset;
    }

    private void ShowPopup(SLevelTimeItemView floor) => SUIAutoPopup.Show(Config.Nodes[floor.Index].Rewards, floor.UI.m_buttonInfo);

    private async Task Claim(SLevelTimeItemView floor)
    {
        if (Tower.Instance?.GetNode(floor.Index) is not { } node || !SViewCtl.Inst.LevelTimeEventClaim(floor.Index)) return;
        SViewCtl.Inst.HallView.Refresh();
        floor.Open();
        await Delay(OpenTime);
        // The last chest of a tower that is over makes way for the next one.
        if (shown?.GetNode(floor.Index) == node) floor.Follow(node, height.Value);
        await GainRewards(node.RewardPackage, floor.UI.m_empty.ScreenCenter);
    }

    /// <summary>The rewards fan out over their chest and fly to where they belong.</summary>
    private async Task GainRewards(SRewardPackage package, Vector2 chest)
    {
        var fan = SUIChestRewards.CreateInstance()!;
        var place = UI.FromScreen(chest);
        fan.SetPosition(place.X, place.Y - FanOrigin);
        UI.Add(fan);
        fan.Fill(package);
        try
        {
            await fan.LayOut(Fan, static _ => 1.2f);
            await Delay(FanTime);
        }
        finally
        {
            // What is paid arrives, also when the player has gone on.
            fan.Fly().Forget();
            fan.Destroy();
        }
    }

    /// <summary>Rows of up to four above the chest.</summary>
    private static Vector2[] Fan(int count) => [.. Enumerable.Range(0, count).Select(i =>
        new Vector2((i % FanWidth - (Math.Min(count - i / FanWidth * FanWidth, FanWidth) - 1) / 2f) * Spread, FanOrigin - 120 - i / FanWidth * Spread))];

    private static void Drift(UiNode cloud, float seconds)
    {
        const float Beyond = 400;
        Tweens.Kill(cloud);
        cloud.X = -Beyond;
        Tweens.Move(cloud, new Vector2(VirtualScreen.Width + Beyond, cloud.Y), seconds, Ease.Linear).Loop();
    }

    private static bool IsOnFloor(float height) => MathF.Abs(height - MathF.Round(height)) < 0.001f;

    /// <summary>In floors: whole ones that are reached, and the part of the way to the next.</summary>
    private static float HeightOf(int score)
    {
        var below = 0;
        var nodes = Config.Nodes;
        for (var i = 0; i < nodes.Count; i++)
        {
            if (score < nodes[i].Value) return i + (float)(score - below) / (nodes[i].Value - below);
            below = nodes[i].Value;
        }
        return nodes.Count;
    }

    private sealed class TowerHeight
    {
        public float Value;
    }
}
