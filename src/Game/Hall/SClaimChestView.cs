using System.Numerics;

namespace tern.Game;

/// <summary>
/// Hands over a package that has just been claimed: the first tap opens the chest, the second lets the rewards fly to where
/// they belong. The claim itself has happened before: <c>await SClaimChestView.Open(package, title)</c>.
/// </summary>
public sealed class SClaimChestView : SScreen<SUIClaimChest>
{
    private const float UpperRow = 610;
    private const float LowerRow = 810;

    /// <summary>Where the cells of a row stand, from the middle of the screen, in the order of the package.</summary>
    private static readonly float[][] rows = [[], [0], [-180, 180], [-290, 0, 290], [-120, 120, -360, 360]];

    private SRewardPackage package = new([]);
    private TaskCompletionSource closed = new();
    private Task layOut = Task.CompletedTask;
    private bool isOpened;

    /// <summary>Shows the chest; the task ends when the player has emptied it.</summary>
    public static Task Open(SRewardPackage aRewardPackage, string aTitle)
    {
        var root = SViewCtl.Inst.uiClaimChest;
        var view = root.View<SClaimChestView>();
        root.Hide();
        view.SetViewData(aRewardPackage, aTitle);
        root.Show();
        return STask.While(view.closed.Task);
    }

    public void SetViewData(SRewardPackage aRewardPackage, string aTitle)
    {
        package = aRewardPackage;
        UI.m_title.Text = aTitle;
    }

    protected internal override void OnCreate()
    {
        UI.ClipSet!.Raised += (operation, _) =>
        {
            if (operation == "ClaimChestOpenCompleteCallback" && isOpened) layOut = UI.m_rewards.LayOut(Places, static count => count <= 4 ? 1.6f : 1.2f);
        };
    }

    protected internal override void OnShow()
    {
        isOpened = false;
        closed = new TaskCompletionSource();
        UI.m_rewards.Fill(package);
        // A button of its own for each chest: the last one may have been cut short.
        UI.m_buttonGain.Command = new UiCommand(OnGain);
        UI.ClipSet!.Play("Wait").Forget();
    }

    protected internal override void OnHide() => closed.TrySetResult();

    private async Task OnGain()
    {
        if (isOpened)
        {
            PlayEndResult();
            return;
        }
        isOpened = true;
        // In its midst the lid is open, and the rewards come out.
        await UI.ClipSet!.Play("Open");
        await layOut;
    }

    private void PlayEndResult()
    {
        Root.Hide();
        UI.m_rewards.Fly().Forget();
    }

    private static Vector2[] Places(int count)
    {
        var upper = count <= 4 ? count : count <= 6 ? 3 : 4;
        return [.. rows[upper].Select(static x => new Vector2(x, UpperRow)), .. rows[count - upper].Select(static x => new Vector2(x, LowerRow))];
    }
}
