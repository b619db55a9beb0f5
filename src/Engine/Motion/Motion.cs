namespace Tern.Engine;

/// <summary>All that moves by itself in one host: tweens and clips, in game time, once per frame.</summary>
public sealed class Motion
{
    private static readonly SPerHost<Motion> Hosts = new(static host => new Motion(host));

    private readonly SMainLoop loop;
    private readonly List<ClipPlayer> players = [];
    private readonly List<ClipSet> sets = [];

    private Motion(SHost host)
    {
        loop = host.Loop;
        Tweens = new TweenPool(loop);
        loop.Updating += Update;
        var tap = new TapGesture { Accepts = static _ => true };
        tap.Updated += _ => SkipByTap();
        Gestures.Current.Add(tap);
    }

    public static Motion Current => Hosts.Current;

    /// <summary>When off, clips go to their end at once and still raise their events.</summary>
    public bool ClipsEnabled { get; set; } = true;

    /// <summary>Plays the sounds that clips name.</summary>
    public Action<string>? PlaySound { get; set; }

    internal TweenPool Tweens { get; }

    internal double Time => loop.Time;

    internal void Add(ClipPlayer player) => players.Add(player);

    internal void Add(ClipSet set) => sets.Add(set);

    private void SkipByTap()
    {
        for (int i = 0, count = players.Count; i < count; i++) players[i].TrySkip();
    }

    private void Update()
    {
        Tweens.Update();
        // Behind the players: a part that a clip has just shown begins its own clip before anybody sees it.
        Each(players, static player => player.Update());
        Each(sets, static set => set.Update());
    }

    /// <summary>Updates those that are there, drops those that are through; new ones wait for the next frame.</summary>
    private static void Each<T>(List<T> list, Func<T, bool> update)
    {
        var count = list.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var item = list[i];
            if (update(item)) list[kept++] = item;
        }
        list.RemoveRange(kept, count - kept);
    }
}
