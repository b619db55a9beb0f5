using Google.Protobuf;
using Tern.Local;

namespace tern.Game;

// The save file, what a login brings, and the reset for another account.
public sealed partial class SPlayer
{
    private const string ClaimedKey = "claimedFreeLifes";
    private const int ClaimedLimit = 200;
    private const int FirstLives = 5;

    private static readonly SSettingFields<SPlayer> fields = new(PbPlayer.Descriptor);

    // Until everything is read, a save would write a half-read player over the good file.
    private bool complete;

    // A command has kept the player in the database; the file follows with the next second.
    private bool isFileDue;

    // It could not: what was done is in no database yet.
    private bool isLeftOut;
    private PbSave? last;
    private long saveNumber;

    /// <summary>When this session began, by the server's clock.</summary>
    public long SessionAt { get; private set; }

    public PbPlayer PbData
    {
        get
        {
            var player = new PbPlayer { DailyCounters = { DailyCounters } };
            fields.Write(this, player);
            Fill(player.Items, Items, static count => count);
            Fill(player.Avatars, Avatars, static owned => owned);
            Fill(player.Buffs, Buffs, static endAt => endAt);
            Fill(player.FreeLifes, FreeLifes, static life => life.PbSave());
            return player;
        }
    }

    protected override void onInit()
    {
        SessionAt = STime.ServerNowAt();
        var known = Load();
        if (known)
            ExtendLevelPool.Load();
        else
            Newer();
        complete = true;
        if (known)
            CheckLifeUp();
    }

    /// <summary>The last try to keep the player has failed. Play goes on, and each save tries again.</summary>
    public bool IsUnsaved { get; private set => Set(ref field, value); }

    /// <summary>In the middle of a change nothing is written: the player is kept when the whole change is made.</summary>
    internal bool IsChanging { get; set; }

    /// <summary>Writes the save file when anything in it has changed.</summary>
    public void Save() => Save(SPlayerFile.Current.Save);

    private void Save(Action<PbSave> aWrite)
    {
        // Whoever still holds the player of a left account must not bring it back.
        if (Destoryed || !complete || IsChanging)
            return;
        try
        {
            aWrite(TakeSave());
            ExtendLevelPool.Save();
            (isFileDue, IsUnsaved) = (false, isLeftOut);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The last good file stays.
            if (!IsUnsaved) logger.Error("The player could not be saved.", error);
            IsUnsaved = isFileDue = true;
        }
    }

    /// <summary>The server knows more of the player than this device: an old save has come back, or a reply was of no use.</summary>
    internal bool ServerKnowsMore { get; set; }

    /// <summary>The player with all features, as they are now. Its number tells it from older ones.</summary>
    internal PbSave TakeSave()
    {
        var save = new PbSave { Player = PbData };
        SPlayerFeatures.Save(save, last);
        if (!save.Equals(last)) saveNumber++;
        last = save.Clone();
        save.MergeFrom(new PbSaveStamp { Number = saveNumber, ServerKnowsMore = ServerKnowsMore }.ToByteArray());
        return save;
    }

    /// <summary>The database has the player, or could not take them; the file follows.</summary>
    internal void OnKept(bool aKept)
    {
        (isFileDue, isLeftOut) = (true, !aKept);
        if (!aKept) IsUnsaved = true;
    }

    /// <summary>Takes the server's whole state of the player.</summary>
    public void Setup(PbGameData aPbData, bool aSave)
    {
        if (aPbData.Player is { } player)
            Setup(player, aSave);
        ServerKnowsMore = false;
        tickedAt = null;
        OnConnected(aPbData);
    }

    /// <summary>Takes only the account: what was played offline is still to be sent and stays.</summary>
    /// <param name="aPbData">What the server knows.</param>
    /// <param name="aCurrent">Nothing that changes the account waits to be sent: the server's name and figures hold.</param>
    public void Connect(PbGameData aPbData, bool aCurrent = true)
    {
        if (aPbData.Player is { } player)
            Connect(player, aCurrent);
        OnConnected(aPbData);
    }

    /// <summary>Takes the union as the server knows it, unless that is older than what the player has done there since.</summary>
    public void SetupUnion(PbUnion aPbUnion)
    {
        if (!SServerState.CanTakeUnion())
            return;
        var union = Union?.unionId == aPbUnion.UnionId ? Union : new SUnion();
        union.Setup(aPbUnion);
        Union = union;
        UnionNews++;
    }

    /// <summary>The player has removed somebody from their union.</summary>
    public void RemoveUnionMember(long aMemberAccountId)
    {
        Union!.RemoveMember(aMemberAccountId);
        UnionNews++;
    }

    /// <summary>The player is in no union any more.</summary>
    public void LeaveUnion()
    {
        Union = null;
        UnionNews++;
    }

    /// <summary>Takes lives that union members gave in the meantime, in whatever order they arrive.</summary>
    public void Sync(PbSyncPlayer aPbData) => MergeFreeLifes(aPbData.FreeLifes);

    /// <summary>Takes a free life out of the list. The server may still tell of it for a while.</summary>
    public void ClaimFreeLife(string aKey)
    {
        if (!FreeLifes.Remove(aKey))
            return;
        var preferences = SDefine.CachePreferences;
        preferences.SetArray(ClaimedKey, [.. ClaimedFreeLifes.Append(aKey).TakeLast(ClaimedLimit)]);
        preferences.Save();
    }

    /// <summary>Forgets everything of this player on this device, to make room for another. A copy stays aside.</summary>
    public static void Reset()
    {
        SPlayerFile.SetAside();
        Forget();
    }

    /// <summary>The same, when it is the player's own wish: where the disk takes no copy of them, they stay, and the answer is false.</summary>
    public static bool Leave()
    {
        if (!SPlayerFile.SetAside()) return false;
        Forget();
        return true;
    }

    private static void Forget()
    {
        logger.Debug("Reset");
        SDefine.Reset();
        SCommandService.Inst.Wipe();
        SPlayerFile.Current.Delete();
        SDefaultLevelVersionPackage.Inst.Reset();
        SPlayerFeatures.Reset();
        if (Exist())
        {
            // Its order outlives the account.
            Inst.ExtendLevelPool.Save();
            Inst.Dispose();
        }
        SLevelRecordMgr.Reset();
        SServerConfig.Inst.Reset();
        SPlayLevel.ClearEvents();
    }

    public void OnSessionActive() => SessionAt = STime.ServerNowAt();

    public void OnSessionDeactive()
    {
        var end = STime.ServerNowAt();
        SLogService.CreateLog("sessionSegment").AddParameter("accountId", AccountId).AddParameter("startAt", SessionAt)
            .AddParameter("endAt", end).AddParameter("duration", end - SessionAt).Commit();
    }

    /// <summary>Once a minute: tells the server that the player is still here.</summary>
    public void Heartbeat()
    {
        if (Connected) SCommandService.Inst.CmdHeartbeat();
    }

    private static string[] ClaimedFreeLifes => SDefine.CachePreferences.GetArray<string>(ClaimedKey) ?? [];

    private bool Load()
    {
        if (SPlayerFile.Current.Load() is not { } stored)
        {
            logger.Debug("Player Save Data not Exists.");
            return false;
        }
        // Its events would find none of their gifts, and forget which of them were taken.
        if (SGameConfig.Inst.Version.V.Length == 0) throw new InvalidOperationException("The player cannot be loaded before the configuration.");
        last = stored;
        var stamp = SPlayerFile.StampOf(stored);
        (saveNumber, ServerKnowsMore) = (stamp.Number, stamp.ServerKnowsMore);
        Setup(stored.Player, true);
        SPlayerFeatures.Load(stored);
        return true;
    }

    private void Newer()
    {
        Life = FirstLives;
        ActiveDayKey = STime.DayKey();
        foreach (var item in SGameConfig.Inst.Items.Values.Where(item => item.initCount > 0))
            AddItem(item.id, item.initCount);
        LocalRegAt = ActiveAt = STime.ServerNowAt();
    }

    /// <summary>Takes a record over the model. Entries that only this device has stay.</summary>
    private void Setup(PbPlayer aPbData, bool aSave)
    {
        var (eased, index) = (LevelLessDifficultTimes, CmdIndex);
        if (aPbData.ActiveDayKey != ActiveDayKey)
            ForgetDay();
        fields.Copy(aPbData, this);
        // Numbers that were given stay given.
        CmdIndex = Math.Max(index, CmdIndex);
        if (!aSave)
            LevelLessDifficultTimes = eased;
        foreach (var (key, count) in aPbData.Items)
            Items[key] = count;
        foreach (var (key, owned) in aPbData.Avatars)
            Avatars[key] = owned;
        foreach (var (key, endAt) in aPbData.Buffs)
            Buffs[key] = endAt;
        foreach (var (key, count) in aPbData.DailyCounters)
            DailyCounters[key] = count;
        MergeFreeLifes(aPbData.FreeLifes);
    }

    private void Connect(PbPlayer aPbData, bool aCurrent)
    {
        (Uid, AccountId) = (aPbData.Uid, aPbData.AccountId);
        (GooglePlayUid, AppleUid) = (aPbData.GooglePlayUid, aPbData.AppleUid);
        ServerKnowsMore |= aPbData.CmdIndex > CmdIndex;
        CmdIndex = Math.Max(CmdIndex, aPbData.CmdIndex);
        if (!aCurrent)
            return;
        Name = aPbData.Name;
        (Status, DeleteAt) = ((SPlayerStatus)aPbData.Status, aPbData.DeleteAt);
        (AdTimes, AdRevenue) = (aPbData.AdTimes, aPbData.AdRevenue);
        // An order that is still on its way here counts when its goods arrive; the server may have counted it.
        if (!SPaidOrders.Inst.IsExpecting) PaymentAmount = aPbData.PaymentAmount;
        // A day that has begun here must not begin again: what it has counted would be gone. And each command that waits still
        // brings its day to the server.
        if (SCommandService.Inst.CommandCount() > 0 || string.CompareOrdinal(aPbData.ActiveDayKey, ActiveDayKey) <= 0)
            return;
        ForgetDay();
        (ActiveDayKey, ActiveDays, CtActiveDays) = (aPbData.ActiveDayKey, aPbData.ActiveDays, aPbData.CtActiveDays);
    }

    private void OnConnected(PbGameData aPbData)
    {
        LeaveUnion();
        if (aPbData.Union is { } union)
            SetupUnion(union);
        Connected = true;
        SCommandService.Inst.SavePlayer();
        Save();
    }

    private void MergeFreeLifes(IEnumerable<KeyValuePair<string, PbFreeLife>> lives)
    {
        string[]? claimed = null;
        foreach (var (key, life) in lives)
        {
            if (!FreeLifes.ContainsKey(key) && !(claimed ??= ClaimedFreeLifes).Contains(key))
                FreeLifes[key] = SFreeLife.Parse(key, life);
        }
    }

    private static void Fill<TValue, TField>(IDictionary<string, TField> target, SObservableDictionary<TValue> source, Func<TValue, TField> convert)
    {
        foreach (var (key, value) in source)
            target[key] = convert(value);
    }
}
