namespace tern.Game;

/// <summary>
/// The version of all levels, raised by a sync that fetches new and changed ones page by page. Progress outlives the
/// run; it counts for one server and one offered version only.
/// </summary>
public sealed class SLevelVersionPackage() : SVersionPackage<SLevelVersionPackage>(SaveName, "Level Version Package")
{
    public const string SaveName = "levelVersionPackage.dat";

    private const int longestWait = 60;

    // A newer sync ends the one before it.
    private int run;
    private string offered = "";

    /// <summary>The first level of the next page.</summary>
    public int Skip { get; private set; }
    public int Limit { get; } = 50;
    public int RetryTimes { get; private set; }
    public int NewLevelCount { get; private set; }
    public int UpdateLevelCount { get; private set; }

    /// <summary>Ends with the latest sync, which reports its failures itself.</summary>
    public Task Syncing { get; private set; } = Task.CompletedTask;

    public string ProgressSaveKey => $"levelPackageVersion_{Version.Num}.progress";

    private Preferences Progress => Preferences.GetPreferences(ProgressSaveKey);

    /// <summary>Starts after a login and returns at once.</summary>
    public void StartSync()
    {
        RetryTimes = NewLevelCount = UpdateLevelCount = 0;
        LoadSyncProgress();
        logger.Debug("Level Package Start Sync");
        Syncing = Sync(++run);
    }

    public void LoadSyncProgress()
    {
        Skip = 0;
        offered = "";
        if (!Progress.ContainsKey("skip") || Progress.GetString("server", "") != SServer.Inst.SelectServerUid)
            return;
        Skip = Progress.GetInt("skip", 0);
        offered = Progress.GetString("version", "") ?? "";
        logger.DebugFormat("Level Package Load Sync Progress: {0}", Skip);
    }

    public void SaveSyncProgress()
    {
        Progress.SetInt("skip", Skip);
        Progress.SetString("version", offered);
        Progress.SetString("server", SServer.Inst.SelectServerUid);
        Progress.Save();
        logger.DebugFormat("Level Package Save Sync Progress: {0}", Skip);
    }

    public void ResetSyncProgress()
    {
        Progress.Delete();
        logger.Debug("Level Package Reset Sync Progress");
    }

    private async Task Sync(int own)
    {
        try
        {
            while (!IsOver(own))
            {
                var page = await SConfigServer.Current.SyncConfig(Version, Skip, Limit);
                if (IsOver(own))
                    return;
                if (page is null)
                {
                    var wait = Math.Min(++RetryTimes, longestWait);
                    logger.DebugFormat("Level Package Sync Error, Retry in {0} sceonds", wait);
                    await STask.Delay(wait * 1000);
                }
                else if (await Apply(page, own))
                {
                    return;
                }
            }
        }
        catch (OperationCanceledException)
        {
            // The game starts anew; the next login goes on from the stored progress.
        }
        catch (Exception error)
        {
            logger.DebugFormat("Level Package Sync Exception: {0}", error.Message);
        }
    }

    /// <summary>Takes the levels of one page; true when the sync is at its end.</summary>
    private async Task<bool> Apply(PbLevelConfigSyncResponse page, int own)
    {
        var version = page.LevelVersionPackage?.Version ?? throw new InvalidDataException("a page names no version");
        if (Version.Num >= version.Num)
        {
            logger.DebugFormat("Level Package is Latest, Num={0}, V={1}, At={2}", Version.Num, Version.V, STime.ToLocalString(Version.At));
            return true;
        }
        RetryTimes = 0;
        if (Skip > 0 && offered != version.V)
        {
            // The list of levels is another one now, so this page may leave out levels that earlier pages never held.
            ResetSyncProgress();
            Skip = 0;
            return false;
        }
        offered = version.V;
        foreach (var (number, level) in page.Levels)
        {
            await Apply(number, level);
            if (IsOver(own))
                return true;
        }
        if (page.Completed)
        {
            ResetSyncProgress();
            Update(page.LevelVersionPackage);
            logger.DebugFormat("Level Package Sync Completed, Num={0}, V={1}, At={2}", Version.Num, Version.V, STime.ToLocalString(Version.At));
            return true;
        }
        SaveSyncProgress();
        Skip += Limit;
        return false;
    }

    private async Task Apply(string number, PbLevelConfig level)
    {
        var now = level.Version ?? throw new InvalidDataException($"the level {number} has no version");
        var held = (await SGameConfig.Inst.FindLevel(number))?.version;
        if (held?.V == now.V || !SGameConfig.Inst.UpdateLevel(number, level))
            return;
        if (held is null)
        {
            NewLevelCount++;
            logger.DebugFormat("Level Package New Level: {0} -> Num={1}, V={2}, At={3}", number, now.Num, now.V, STime.ToLocalString(now.At));
        }
        else
        {
            UpdateLevelCount++;
            logger.DebugFormat(
                "Level Package Update Level: {0} Num={1}, V={2}, At={3} -> Num={4}, V={5}, At={6}",
                number, held.Num, held.V, STime.ToLocalString(held.At), now.Num, now.V, STime.ToLocalString(now.At));
        }
    }

    private bool IsOver(int own) => Destoryed || own != run;
}
