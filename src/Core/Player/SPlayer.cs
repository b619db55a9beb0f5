namespace tern.Game;

public enum SPlayerStatus
{
    Normal = 0,
    Deleting = 1,
    Deleted = 2,
}

/// <summary>
/// The player: who they are, how far they have come and what they own. Screens read and watch it; whoever changes it
/// calls <see cref="Save()"/> after the change. Numbers that cannot be, as from a damaged save, become the nearest that can.
/// </summary>
public sealed partial class SPlayer : SSingletonModel<SPlayer>
{
    private const int DeleteDelay = STime.Day30;
    private const int LastLv = 1_000_000;

    // Of the last rename, until a restart: the next login knows better.
    private (string Old, string New, int Price)? before;

    // Who the player is.

    public string Uid { get; private set; } = "u0";

    /// <summary>0 until the player has reached a server.</summary>
    public long AccountId { get; private set; }
    public string Name { get; private set => Set(ref field, value); } = "";
    public int RenameTimes { get; private set => Set(ref field, value); }

    /// <summary>Coins for the next new name; the first ones are free.</summary>
    public int RenamePrice => RenameTimes >= SGameConfig.Inst.RenameFreeTimes ? SGameConfig.Inst.RenamePrice : 0;

    /// <summary>The chosen avatar, else one that the account number picks.</summary>
    public string Avatar
    {
        get => field is "" or "default" ? SAvatarDictionary.Uid2Key((int)(1000 + AccountId % 3)) : field;
        set => Set(ref field, value);
    } = "default";

    /// <summary>Whose design levels the player plays.</summary>
    public string Group { get; private set; } = SGameConfig.DEFAULT_PLAYER_GROUP;

    /// <summary>The group is settled: by a server, or on this device.</summary>
    public bool GroupConfirmed { get => AccountId > 0 || field; private set; }
    public string GooglePlayUid { get; private set; } = "";
    public string AppleUid { get; private set; } = "";

    /// <summary>When this device made the player.</summary>
    public long LocalRegAt { get; private set; }
    public SPlayerStatus Status { get; private set; }

    /// <summary>When the account goes for good; -1 when it stays.</summary>
    public long DeleteAt { get; private set; } = -1;

    /// <summary>The stars that the player gave the game.</summary>
    public int Evaluate { get; private set; }

    public bool IsLocal => AccountId == 0;
    public bool IsBindGooglePlay => GooglePlayUid.Length > 0;
    public bool IsBindApple => AppleUid.Length > 0;
    public bool IsDeleting => Status == SPlayerStatus.Deleting && STime.ServerNowAt() < DeleteAt;
    public bool IsDeleted => Status == SPlayerStatus.Deleted || (Status == SPlayerStatus.Deleting && !IsDeleting);

    /// <summary>The server's state of the player has come in this run, and the network is there.</summary>
    public bool Connected { get => field && SNetwork.IsReachable; private set => Set(ref field, value); }

    /// <summary>The number of the last command for the server.</summary>
    public long CmdIndex { get; set => Set(ref field, value); }

    // How far they have come.

    /// <summary>The next design level of the group.</summary>
    public int Lv { get; private set => Set(ref field, Math.Clamp(value, 1, LastLv)); } = 1;
    public int ExtendLv { get; private set => Set(ref field, Math.Clamp(value, 1, LastLv)); } = 1;
    public int LoopLv { get; private set => Set(ref field, Math.Clamp(value, 1, LastLv)); } = 1;

    /// <summary>Won levels of all kinds.</summary>
    public int WinLv { get; private set => Set(ref field, Math.Clamp(value, 0, LastLv)); }
    public int WinStreak { get; private set => Set(ref field, Math.Clamp(value, 0, LastLv)); }

    /// <summary>The level number that players see.</summary>
    public int ShowLv => WinLv + 1;

    // What they own.

    public int Coins { get; private set => Set(ref field, Math.Max(value, 0)); }
    public int Tickets { get; private set => Set(ref field, Math.Max(value, 0)); }
    public int FurniturePoints { get; private set => Set(ref field, Math.Max(value, 0)); }
    public int Stars { get; private set => Set(ref field, Math.Max(value, 0)); }

    /// <summary>Rewards may lift it above <see cref="TotalLifeMax"/>.</summary>
    public int Life { get; private set => Set(ref field, Math.Max(value, 0)); }

    /// <summary>When the next life is back, by the device's clock.</summary>
    public long NextLifeAt { get; private set => Set(ref field, value); }

    public SSuperItemDictionary Items { get; } = new();
    public SItems ItemCounts { get; }
    public SAvatarDictionary Avatars { get; } = new();
    public SBuffDictionary Buffs { get; } = new();
    public SFreeLifeDictionary FreeLifes { get; } = new();
    public SPlayerExtendLevelPool ExtendLevelPool { get; } = new();

    public int FreeLife => FreeLifes.Count;
    public int FreeLifeMaxIndex => FreeLifes.Values.Select(life => life.Index).Append(-1).Max();

    /// <summary>None while the player is in no union.</summary>
    public SUnion? Union { get; private set; }

    /// <summary>Rises when the server has told of the union, or the player has left it or removed somebody: screens see by it that theirs is old.</summary>
    public int UnionNews { get; private set; }

    /// <summary>Seconds until the union may be asked for lives again.</summary>
    public int NextHelpDuration => Union?.SelfNextHelpDuration ?? 0;

    public SPlayer() => ItemCounts = new SItems(Items);

    public void SetName(string aName)
    {
        Name = aName;
        RenameTimes++;
    }

    /// <summary>Takes a name and pays for it, as long as the server agrees.</summary>
    public void Rename(string aName)
    {
        before = (Name, aName, RenamePrice);
        if (RenamePrice > 0) ConsumeCoin(RenamePrice);
        SetName(aName);
    }

    /// <summary>The server has refused a name for good: the old one comes back with what the new one had cost.</summary>
    public void TakeBackName(string aName)
    {
        if (before is not { } last || last.New != aName || Name != aName) return;
        before = null;
        Name = last.Old;
        RenameTimes--;
        AddCoin(last.Price);
    }

    public void BindPlatform(EAccountPlatform aPlatform, string aUid)
    {
        if (aPlatform == EAccountPlatform.GooglePlay) GooglePlayUid = aUid;
        else if (aPlatform == EAccountPlatform.Apple) AppleUid = aUid;
    }

    public void ConfirmGroup(string aGroup)
    {
        Group = aGroup;
        GroupConfirmed = true;
    }

    public void SetEvaluate(int aEvaluate) => Evaluate = aEvaluate;

    /// <summary>True when the avatar may be chosen: the player owns it and meets its conditions.</summary>
    public bool IsAvatarLock(int aAvatarId) =>
        Avatars[SAvatarDictionary.Uid2Key(aAvatarId)] != 0
        && SGameConfig.Inst.FindAvatar(aAvatarId) is { } avatar
        && CheckConditions(avatar.conditions);

    /// <summary>Marks the account: it goes in thirty days unless <see cref="Undelete"/> is called.</summary>
    public void Delete() => (Status, DeleteAt) = (SPlayerStatus.Deleting, (long)STime.ServerNowAt() + DeleteDelay);

    public void Undelete() => (Status, DeleteAt) = (SPlayerStatus.Normal, -1);
}
