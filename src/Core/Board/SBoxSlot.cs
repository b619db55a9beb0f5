namespace tern.Game;

public enum EBoxSoltSite
{
    Front = 0,
    Back = 1,
}

/// <summary>One column of one row of a box.</summary>
public sealed class SBoxSlot(SBoxCtl aBoxCtl, int aId, EBoxSoltSite aSite)
{
    public EBoxSoltSite Site { get; } = aSite;
    public SBoxCtl BoxCtl { get; } = aBoxCtl;
    public int Id { get; } = aId;
    public SCard? Card { get; private set; }

    /// <summary>Sold out: it takes no card from the player.</summary>
    public bool Freezed { get; private set; }

    public bool IsEmpty => Card == null;
    public bool Setable => Card == null && !Freezed;
    public SBoxSlot? BackSlot => Site == EBoxSoltSite.Front ? BoxCtl.BackSlots[Id] : null;
    public SBoxSlot? FrontSlot => Site == EBoxSoltSite.Back ? BoxCtl.FrontSlots[Id] : null;

    /// <summary>Puts a card, or none, into the slot. A card makes a sold-out slot an ordinary one again.</summary>
    public SCard? SetCard(SCard? aCard)
    {
        if (aCard != null) Restock();
        var before = Card;
        Card = aCard;
        return before;
    }

    public SCard? UnsetCard()
    {
        var before = Card;
        Card = null;
        return before;
    }

    /// <summary>Ends a sell-out.</summary>
    public void Restock()
    {
        if (!Freezed) return;
        Freezed = false;
        BoxCtl.View?.OnHide(Id);
    }

    public void OnPut()
    {
    }

    public void OnTook()
    {
        if (BackSlot is { IsEmpty: true }) OnFreeze();
    }

    public void OnMatched()
    {
    }

    public void OnBackMove2Front()
    {
        if (IsEmpty && BackSlot is { IsEmpty: true }) OnFreeze();
    }

    public void OnMove2Back()
    {
    }

    public void OnSwap()
    {
    }

    public void OnFreeze()
    {
        if (Site != EBoxSoltSite.Front || !BoxCtl.IsFreezable || Freezed) return;
        Freezed = true;
        BoxCtl.View?.OnSoldout(Id);
    }
}
