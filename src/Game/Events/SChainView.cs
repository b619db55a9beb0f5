using System.Numerics;

namespace tern.Game;

/// <summary>
/// How far it is to the next gift of a chain, and the way there. A touch on the gift tells what it holds, and opens a full
/// chest.
/// </summary>
public sealed class SChainView(SChainLook aLook) : SScreen<SUIChain>
{
    private const float SlideSeconds = 1;
    private const float OverChest = 962;

    private Task layOut = Task.CompletedTask;

    private IChainEvent Event => aLook.Event;

    private bool IsFull => aLook.OpensInWindow && Event.IsActivate() && Event.IsClaimable();

    private ClipSet Box => UI.m_box.ClipSet!;

    protected internal override void OnCreate()
    {
        UI.m_kind.SelectedPage = aLook.Kind;
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.m_buttonPlay.Command = new UiCommand(OnPlay);
        UI.m_buttonBox.Command = new UiCommand(OnBox);
        Box.Raised += (operation, _) =>
        {
            if (operation == "LidOpens" && aLook.OpenSound is { } sound) SEffSound.Inst.Play(sound);
            if (operation == "BoxOpen") layOut = UI.m_rewards.LayOut(Places, static _ => 1.3f);
        };
    }

    protected internal override void OnShow()
    {
        SEffSound.Inst.Play(EEffSoundId.OverPopUpTreasureChest);
        InitBoxView().Forget();
        UI.m_show.Play().Forget();
    }

    private static Vector2[] Places(int count) =>
        [.. Enumerable.Range(0, count).Select(i => new Vector2((i - (count - 1) / 2f) * Math.Min(300, 900f / count), OverChest))];

    /// <summary>A full chest hops forward and waits to be opened.</summary>
    private async Task InitBoxView()
    {
        var target = Event.Current?.Target ?? 0;
        UI.m_slider.Text = $"{Event.Count}/{target}";
        _ = UI.m_slider.TweenValue(target > 0 ? Math.Clamp((float)Event.Count / target, 0, 1) : 0, SlideSeconds);
        Box[null].Skip();
        UI.m_textBoxTip.SetKey("claimchest.taptoclaim");
        UI.m_textInfo.Visible = !(UI.m_textBoxTip.Visible = IsFull);
        if (!IsFull) return;
        await While(Box.Play("MoveBox"));
        if (IsFull) Box.Play("Wait").Forget();
    }

    private void OnPlay()
    {
        Root.Hide();
        // A guide has its own way into the level.
        if (!SViewCtl.Inst.GuideView.GetIsGuiding()) SGameStartWindow.Inst.Show();
    }

    private async Task OnBox()
    {
        if (IsFull)
        {
            await GainReward();
            return;
        }
        if (Event.Current is { } gift) SUIAutoPopup.Show(gift.RewardPackage.Rewards, UI.m_buttonBox);
    }

    /// <summary>The rewards come out and fly home; the next chest takes the place of the empty one.</summary>
    private async Task GainReward()
    {
        var package = Event.Current!.RewardPackage;
        if (!Event.Claim(false))
        {
            SViewCtl.Inst.addTip(SLocalization.Inst.GetText("tip.failed"));
            return;
        }
        UI.m_textBoxTip.SetKey("starchest.taptocontinue");
        UI.m_rewards.Fill(package);
        await Box.Play("Gain");
        await layOut;
        UI.m_rewards.Fly().Forget();
        UI.m_rewards.Fill(package);
        SViewCtl.Inst.HallView.Refresh();
        await Box.Play("New");
        await InitBoxView();
    }
}
