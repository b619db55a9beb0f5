using System.Numerics;

namespace tern.Game;

/// <summary>
/// Hands over a package that has just been claimed: the first tap opens the chest, the second lets the rewards fly to where
/// they belong. The claim itself has happened before: <c>await SClaimChestView.Open(package, title)</c>.
/// </summary>
public sealed class SClaimChestView : SScreen<SUIClaimChest>
{
    private const int OpenDelay = 200;
    private const float LayOutSeconds = 0.5f;
    private const float UpperRow = 610;
    private const float LowerRow = 810;

    /// <summary>Where the cells of a row stand, from the middle of the screen, in the order of the package.</summary>
    private static readonly float[][] rows = [[], [0], [-180, 180], [-290, 0, 290], [-120, 120, -360, 360]];

    private SUIItemInfo[] cells = [];
    private SRewardPackage package = new([]);
    private TaskCompletionSource closed = new();
    private Task layOut = Task.CompletedTask;
    private bool isOpened;

    private List<SReward> Rewards => package.Rewards;

    /// <summary>Shows the chest; the task ends when the player has emptied it.</summary>
    public static Task Open(SRewardPackage aRewardPackage, string aTitle)
    {
        var root = SViewCtl.Inst.uiClaimChest;
        var view = root.View<SClaimChestView>()!;
        root.Hide();
        view.SetViewData(aRewardPackage, aTitle);
        root.Show();
        return view.closed.Task;
    }

    public void SetViewData(SRewardPackage aRewardPackage, string aTitle)
    {
        package = aRewardPackage;
        UI.m_title.Text = aTitle;
    }

    protected internal override void OnCreate()
    {
        cells = [UI.m_goItemInfo1, UI.m_goItemInfo2, UI.m_goItemInfo3, UI.m_goItemInfo4, UI.m_goItemInfo5, UI.m_goItemInfo6, UI.m_goItemInfo7, UI.m_goItemInfo8];
        UI.ClipSet!.Raised += (operation, _) =>
        {
            if (operation == "ClaimChestOpenCompleteCallback" && isOpened) layOut = LayOut();
        };
    }

    protected internal override void OnShow()
    {
        isOpened = false;
        closed = new TaskCompletionSource();
        foreach (var cell in cells) cell.Visible = false;
        // A button of its own for each chest: the last one may have been cut short.
        UI.m_buttonGain.Command = new UiCommand(OnGain);
        UI.ClipSet!.Play("Wait").Forget();
    }

    protected internal override void OnHide() => closed.TrySetResult();

    private async Task OnGain()
    {
        if (isOpened)
        {
            PayOut();
            return;
        }
        isOpened = true;
        var opening = UI.ClipSet!.Play("Open");
        await Delay(OpenDelay);
        SEffSound.Inst.Play(EEffSoundId.OverOpenTheTreasureChest);
        // In its midst the lid is open, and the rewards come out.
        await opening;
        await layOut;
    }

    /// <summary>The rewards fly out of the chest to their places.</summary>
    private Task LayOut()
    {
        var shown = Math.Min(Rewards.Count, cells.Length);
        var upper = shown <= 4 ? shown : shown <= 6 ? 3 : 4;
        var size = shown <= 4 ? 1.6f : 1.2f;
        var flights = new List<Task>();
        for (var i = 0; i < shown; i++)
        {
            var cell = cells[i];
            var place = i < upper ? new Vector2(rows[upper][i], UpperRow) : new Vector2(rows[shown - upper][i - upper], LowerRow);
            cell.View.SetItemData(Rewards[i]);
            cell.SetPosition(-cell.Width / 2, 1105);
            cell.Scale = Vector2.Zero;
            cell.Visible = true;
            flights.Add(Tweens.Move(cell, place - cell.Size / 2, LayOutSeconds).Done);
            flights.Add(Tweens.Scale(cell, size, LayOutSeconds).Done);
        }
        return Task.WhenAll(flights);
    }

    private void PayOut()
    {
        var places = cells.Select(static cell => cell.View.Place).ToArray();
        Root.Hide();
        Fly(package, places).Forget();
    }

    /// <summary>Card packs are opened first, in their own window. A ninth reward comes from the last cell.</summary>
    private static async Task Fly(SRewardPackage package, Vector2[] places)
    {
        if (package.HaveCardPackage) await SClientCfg.Inst.GainThemeCollectPacakge(package, false);
        for (var i = 0; i < package.Rewards.Count; i++)
            if (package.Rewards[i] is { IsThemeCard: false, IsThemeCardPacakge: false } reward)
                SViewCtl.Inst.addGainItem(reward, places[Math.Min(i, places.Length - 1)], true);
    }
}
