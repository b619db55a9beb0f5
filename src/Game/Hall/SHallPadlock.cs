namespace tern.Game;

/// <summary>The padlock of a feature in the hall. It falls off once, when the player looks on.</summary>
internal sealed class SHallPadlock(SHallFeature aRow, UiComponent aLock)
{
    private bool isFalling;

    /// <summary>Still there, if only until it has fallen off.</summary>
    public bool IsClosed => !aRow.IsActive || !SClientCfg.Inst.GetIsShowLockEffect(aRow.Guide);

    /// <summary>The feature has opened, and the player has not seen that yet.</summary>
    public bool IsDue => !isFalling && aRow.IsActive && IsClosed;

    public void Close() => aLock.ClipSet!.Play("Normal").Forget();

    /// <param name="aPause">Milliseconds before.</param>
    public async Task Open(int aPause)
    {
        isFalling = true;
        try
        {
            await STask.Delay(aPause);
            await aLock.ClipSet!.Play("Open");
            SClientCfg.Inst.SetIsShowLockEffect(aRow.Guide);
        }
        finally
        {
            isFalling = false;
        }
    }
}
