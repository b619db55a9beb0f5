using System.Numerics;

namespace tern.Game;

/// <summary>A booster before a level: the player takes it along, or buys one when none is left.</summary>
public sealed class SBoosterButton
{
    private readonly SUIButtonStartItem button;
    private readonly SBoosterSlot slot;
    private EBoosterState state;
    private bool chosen;

    /// <param name="aBuy">Opens the offer for the item.</param>
    public SBoosterButton(SUIButtonStartItem aButton, SBoosterSlot aSlot, Action<EItemId> aBuy)
    {
        button = aButton;
        slot = aSlot;
        button.Click += () =>
        {
            if (state == EBoosterState.None) aBuy(slot.Item);
            else if (state == EBoosterState.Owned) Selected = !Selected;
        };
    }

    /// <summary>The player has come far enough for it.</summary>
    public bool IsOpen => state != EBoosterState.Locked;

    /// <summary>It comes along into the level.</summary>
    public bool Selected
    {
        get => chosen;
        set
        {
            if (value && !chosen)
            {
                button.m_img_select.Scale = new Vector2(0.3f);
                Tweens.Scale(button.m_img_select, 1, 0.25f, Ease.OutBack);
            }
            chosen = value;
            Show();
        }
    }

    /// <param name="aLevel">The shown number of the level to be played.</param>
    /// <param name="aKnown">The player has met this booster before.</param>
    public void Refresh(int aLevel, bool aKnown)
    {
        state = slot.StateAt(aLevel, aKnown);
        if (state is EBoosterState.Locked or EBoosterState.None) chosen = false;
        if (state == EBoosterState.Limitless) chosen = true;
        button.m_text_value.Text = state switch
        {
            EBoosterState.Locked => SLocalization.Inst.GetFormattedText("gametop.lv", slot.OpenLv),
            EBoosterState.Gift => SLocalization.Inst.GetText("guide.free"),
            EBoosterState.Limitless => SViewCtl.GetFormatBuffTime(slot.BuffLeft),
            _ => $"{slot.Owned}",
        };
        Show();
    }

    private void Show()
    {
        button.m_islock.SelectedPage = state switch { EBoosterState.Locked => SUIButtonStartItem.islock_locked, EBoosterState.Gift => SUIButtonStartItem.islock_gift, _ => SUIButtonStartItem.islock_open };
        button.m_isbuff.Set(state == EBoosterState.Limitless);
        button.m_isadd.Set(state == EBoosterState.None);
        button.m_isselect.Set(chosen);
        button.Touchable = state is EBoosterState.None or EBoosterState.Owned;
    }
}
