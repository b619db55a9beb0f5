namespace Quill.Common;

/// <summary>Plays a state to its end for whoever has no object of their own; a restart of the game ends the wait.</summary>
public static class SAnimator
{
    public static async Task PlayWait(IAnimator aAnimator, string aName)
    {
        aAnimator.Play(aName);
        await STask.DelayFrame(1);
        await STask.WaitUntil(() => SComponentTaskExtension.Ended(aAnimator, aName));
    }
}
