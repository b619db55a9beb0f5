namespace tern.Game;

/// <summary>How far it is to the next gift of a chain, and the way there. A touch on the gift tells what it holds.</summary>
public sealed class SChainView(SChainLook aLook) : SScreen<SUIChain>
{
    private const float SlideSeconds = 1;

    private IChainEvent Event => aLook.Event;

    protected internal override void OnCreate()
    {
        UI.Controller("kind").SelectedPage = aLook.Kind;
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.m_buttonPlay.Command = new UiCommand(OnPlay);
        UI.m_buttonBox.Command = new UiCommand(OnBox);
    }

    protected internal override void OnShow()
    {
        SEffSound.Inst.Play(EEffSoundId.OverPopUpTreasureChest);
        var target = Event.Current?.Target ?? 0;
        UI.m_slider.Text = $"{Event.Count}/{target}";
        _ = UI.m_slider.TweenValue(target > 0 ? Math.Clamp((float)Event.Count / target, 0, 1) : 0, SlideSeconds);
        UI.m_show.Play().Forget();
    }

    private void OnPlay()
    {
        Root.Hide();
        // A guide has its own way into the level.
        if (!SViewCtl.Inst.GuideView.GetIsGuiding()) SGameStartWindow.Inst.Show();
    }

    private void OnBox()
    {
        var box = UI.m_buttonBox;
        var foot = box.ToScreen(box.Size with { X = box.Width / 2 });
        if (Event.Current is { } gift) SUIAutoPopup.Show(gift.RewardPackage.Rewards, foot.X, foot.Y);
    }
}
