namespace tern.Game;

// The two ways out of a run.
public sealed partial class SLauncherCtl
{
    private bool disposed;

    /// <summary>
    /// Ends everything that belongs to this run and begins a new start. A second call changes nothing, unless the first
    /// has failed: then the player stands before the failure panel and can try again.
    /// </summary>
    public Task RestartGame()
    {
        if (gameOver) return Task.CompletedTask;
        EndRun();
        return RunOrShowFailure(Restart);
    }

    private async Task Restart()
    {
        logger.Debug("RestartGame");
        var loop = SHost.Current.Loop;
        await loop.DelayFrame(1);
        SWindowManager.CloseAll();
        SRootCtl.Inst.Dispose();
        if (SGame.Exist())
        {
            SGame.Inst.Close();
            await loop.DelayFrame(1);
        }
        Dispose();
        SViewCtl.Inst.Dispose();
        SMainCtl.Inst.Dispose();
        SSingletonManager.DisposeAll();
        await loop.DelayFrame(0, EFrameTiming.EndOfFrame);
        SDevice.ResetDeviceSetting();
        foreach (var open in SceneWorld.Current.Scenes.ToArray())
            if (open != SceneWorld.Current.Persistent) open.Unload();
        Open();
    }

    public void QuitGame()
    {
        if (gameOver) return;
        EndRun();
        Dispose();
        SApplication.Current.Quit();
    }

    public void Dispose()
    {
        if (disposed) return;
        disposed = true;
        if (SPlayer.Exist()) SPlayer.Inst.Save();
        STimerCtl.Inst.Timer1s?.Unsub(onUpdate1s);
        STask.Dispose();
        if (SMain.Inst.Initialized) SMain.Inst.Dispose();
    }

    private void EndRun()
    {
        gameOver = true;
        waits.CancelTask();
        // Before any screen goes: to whoever waits for one, its end would look like an answer.
        STask.Dispose();
    }
}
