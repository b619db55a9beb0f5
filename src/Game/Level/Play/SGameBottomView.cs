using System.Collections.Specialized;
using Color = Microsoft.Xna.Framework.Color;

namespace tern.Game;

/// <summary>The items under the board, and the ice over the screen while the clock stands still.</summary>
public sealed class SGameBottomView : SScreen<SUILevelItems>
{
    private static readonly Color FrozenTime = new(114, 255, 247);

    private SUILevelItem[] buttons = [];
    private ClipFigure ice = null!;
    private SItemDictionary items = null!;
    private int playLv;

    public SGameBottomViewModel ViewModel { get; private set; } = null!;

    public UiButton buttonItemHammer => UI.m_buttonItemHammer;
    public UiButton buttonItemMagic => UI.m_buttonItemMagic;
    public UiButton buttonItemFrost => UI.m_buttonItemFrost;
    public UiButton buttonItemRefresh => UI.m_buttonItemRefresh;

    /// <summary>Shows each item as it stands with the player now.</summary>
    public void ChangeCounter()
    {
        for (var i = 0; i < buttons.Length; i++) ShowItem(buttons[i], SLevelItem.All[i]);
    }

    /// <summary>The clock freezes.</summary>
    public async Task PlaySkillsOpenEffect()
    {
        if (UI.m_goSkills.Visible) return;
        UI.m_goSkills.Visible = ice.IsShown = true;
        // The bar makes room for a banner; the ice hangs from the top of the screen.
        UI.m_goSkills.Y = -Root.Place.Y;
        var top = SViewCtl.Inst.GameTopView;
        top.ChangeFrozen();
        top.ChangeGameTimeColor(FrozenTime);
        await ice.Clips.Play("AnimationSkillsOpen");
    }

    public async Task PlaySkillsCloseEffect()
    {
        if (!UI.m_goSkills.Visible) return;
        await ice.Clips.Play("AnimationSkillsClose");
        UI.m_goSkills.Visible = ice.IsShown = false;
        SViewCtl.Inst.GameTopView.EndFrozen();
    }

    protected internal override void OnCreate()
    {
        ViewModel = new SGameBottomViewModel(this);
        buttons = [UI.m_buttonItemHammer, UI.m_buttonItemMagic, UI.m_buttonItemFrost, UI.m_buttonItemRefresh];
        for (var i = 0; i < buttons.Length; i++)
        {
            var (button, command) = (buttons[i], ViewModel.Clicks[i]);
            // The button keeps its colour while its item is at work.
            button.Click += () => command.Execute(null);
        }
        ice = ClipFigure.Open("bottom_bar");
        // A holder draws its content from its middle; the ice is described on the whole screen.
        ice.Origin = UI.m_goSkills.Size / 2;
        ice["m_btnItem"].Visible = ice.IsShown = false;
        UI.m_goSkills.Content = ice;
        items = SPlayer.Inst.Items;
        items.CollectionChanged += OnItemsChanged;
    }

    protected internal override void OnShow()
    {
        UI.m_goSkills.Visible = ice.IsShown = false;
        playLv = SPlayer.Inst.ShowLv;
        ChangeCounter();
        Begin().Forget();
    }

    protected internal override void OnDestroy()
    {
        items.CollectionChanged -= OnItemsChanged;
        ice.Dispose();
    }

    /// <summary>When play begins, the guide may have something to say.</summary>
    private async Task Begin()
    {
        await WaitUntil(static () => SGame.Exist() && SGame.Inst is { PlayLevel: not null, LockPlay: false });
        ChangeCounter();
        if (playLv == 1)
        {
            SBgmSound.Inst.Play(EBgmSoundId.Level);
            SClientCfg.Inst.DeleteGuideData();
        }
        if (!SGame.Inst.PlayLevel!.IsChallenge) await SViewCtl.Inst.GuideView.GuideListen();
    }

    private void OnItemsChanged(object? sender, NotifyCollectionChangedEventArgs change) => ChangeCounter();

    private void ShowItem(SUILevelItem button, SLevelItem item)
    {
        var owned = SPlayer.Inst.ItemCounts[item.Id];
        var opens = item.OpenLv;
        var isGuided = playLv == opens && !SClientCfg.Inst.IsGuided(item.Guide)
            && (owned > 0 || SViewCtl.Inst.GuideView.GetEGuideType() == item.Guide);
        // In a daily challenge no clock runs that could be stopped.
        var isOff = item.Id == EItemId.GameTimeLock && SGame.Exist() && SGame.Inst.PlayLevel?.IsChallenge == true;
        button.m_state.SelectedPage = playLv < opens ? SUILevelItem.state_locked : isGuided ? SUILevelItem.state_free : owned > 0 ? SUILevelItem.state_owned : SUILevelItem.state_none;
        button.Enabled = playLv >= opens && !isOff;
        button.m_load_icon.Picture = $"icons/items/item_{(int)item.Id}_{(button.Enabled ? "owned" : "off")}";
        button.m_count.Text = $"{owned}";
        button.m_note.Text = playLv < opens
            ? SLocalization.Inst.GetFormattedText("gametop.lv", opens)
            : SLocalization.Inst.GetText("bottom.free");
    }
}
