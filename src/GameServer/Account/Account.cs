using Google.Protobuf;
using tern.Prefs;

namespace Tern.GameServer;

/// <summary>One account in a host of its own, where the game's models work as they do in the game.</summary>
public sealed class Account : IPlayerStore, IDisposable
{
    private readonly SHost host;
    private readonly AccountClock clock = new();
    private readonly AccountRow row;
    private readonly World world;
    private readonly long firstDay;

    internal Account(World world, AccountRow row)
    {
        (this.world, this.row, firstDay) = (world, row, world.FirstDay);
        // Its state lies in the row. The folder, which nobody makes, only keeps its models from finding those of others.
        var folders = world.Settings.Folders with { Data = Path.Combine(world.Settings.Folders.Data, "accounts", $"{row.Id}"), KeepsFiles = false };
        host = new SHost(new SHostSettings { Clock = clock, Folders = folders, Log = new AccountLog(world.Settings.Log, row), Content = world.Host });
        using var scope = host.Loop.Enter();
        SPlayerFile.Current = this;
        Preferences.Register(new KeyValuePreferencesFactory(new KeyValueStore(null), null, null));
        // Their game lets them do more, and that shall count here, too.
        if (world.Settings.Testers.Contains(row.Id)) (STester.Inst.IsTester, STester.Inst.EnableDailyChallengeTest) = (true, true);
    }

    public long Id => row.Id;

    internal AccountRow Row => row;

    /// <summary>Nothing can have happened in it before, by the server's clock.</summary>
    internal long BeganAt => Math.Max(row.BeganAt, firstDay);

    /// <summary>Deleted by the request that is being answered.</summary>
    internal bool IsGone { get; set; }

    /// <summary>Works with the account's models as they are at a moment.</summary>
    /// <param name="at">By the device's clock.</param>
    /// <param name="serverAt">The same moment by the server's clock.</param>
    /// <param name="work">What to do.</param>
    public T At<T>(long at, long serverAt, Func<T> work) => At(at, serverAt, world.Leapt, work);

    /// <param name="at">By the device's clock.</param>
    /// <param name="serverAt">The same moment by the server's clock.</param>
    /// <param name="leapt">By how much that had been set then.</param>
    /// <param name="work">What to do.</param>
    internal T At<T>(long at, long serverAt, long leapt, Func<T> work) => At(at, serverAt, () => FollowClock(leapt), work);

    /// <summary>Works with the account now, without a word from its device. Its clock is taken to go as it did.</summary>
    internal T Now<T>(Func<T> work) => At(world.Now + row.Ahead, world.Now, null, work);

    private T At<T>(long at, long serverAt, Action? begin, Func<T> work)
    {
        using var scope = host.Loop.Enter();
        if (!SPlayer.Exist()) Load(at);
        clock.Set(at);
        STime.SetServerAt(serverAt);
        begin?.Invoke();
        return work();
    }

    /// <summary>
    /// Buffs end by the device's clock. When somebody has changed it they go on for as long as before, or an hour earned in the
    /// next year would last until then. Where the world's own clock was set meanwhile, and by just as much, the device's was not.
    /// </summary>
    private void FollowClock(long worldLeapt)
    {
        var (changed, leapt) = ((long)STime.NowAt() - STime.ServerNowAt() - row.Ahead, worldLeapt - row.Leapt);
        row.Leapt = worldLeapt;
        if (IsNothing(changed)) return;
        if (!IsNothing(changed + leapt)) SPlayer.Inst.MoveBuffs(changed);
        row.Ahead += changed;

        // The way of a request takes its time, too.
        static bool IsNothing(long seconds) => Math.Abs(seconds) <= STime.SEC_PER_MIN;
    }

    /// <summary>Wakes the models at the moment at which they were left: lives that come back since then are for the commands to count.</summary>
    private void Load(long at)
    {
        var left = row.ReadSave()?.Player.ActiveAt ?? at;
        clock.Set(left);
        STime.SetServerAt(left);
        // Nobody asks for a save in the middle of a command.
        SPlayer.Inst.IsChanging = true;
        if (row.ReadState() is { } state) SPlayerFeatures.Setup(state);
    }

    /// <summary>Takes the account's state over into its row.</summary>
    internal void Take()
    {
        using var scope = host.Loop.Enter();
        row.Save = SPlayer.Inst.TakeSave().ToByteArray();
        row.DeleteAt = SPlayer.Inst.DeleteAt;
        var state = new PbGameData();
        foreach (var feature in ServerFeatures.All) feature.Save(state);
        row.State = state.ToByteArray();
    }

    PbSave? IPlayerStore.Load() => row.ReadSave();

    // It is stored with the command that is being answered, when that is done.
    void IPlayerStore.Save(PbSave aSave)
    {
    }

    void IPlayerStore.Delete() => throw new NotSupportedException("An account is deleted by its server.");

    public void Dispose()
    {
        using (host.Loop.Enter()) SSingletonManager.DisposeAll();
        host.Dispose();
    }
}
