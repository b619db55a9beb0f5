namespace tern.Game;

public enum ECardStatus
{
    /// <summary>Waits in a deal pool.</summary>
    Idle = 0,

    /// <summary>Face down in a back slot.</summary>
    Back = 1,

    /// <summary>Face up in a front slot.</summary>
    Front = 2,

    /// <summary>Matched, or taken off the board.</summary>
    Matched = 3,
}

/// <summary>
/// One card of the running level: its style, where it lies, and its hit points if it is an event card. Every move keeps
/// the bookkeeping of its style in step and tells its view.
/// </summary>
public sealed class SCard(int aId, int aStyleId)
{
    public const float DealDepth = 0.7f;
    private readonly SGame game = SGame.Inst;
    private static readonly ILog logger = LogManager.GetLogger(typeof(SCard));

    public int id { get; } = aId;
    public int styleId { get; private set; } = aStyleId;
    public ECardStatus status { get; private set; }

    /// <summary>Where the card lay when it was taken off the board.</summary>
    public ECardStatus PrevStatus { get; private set; }

    public bool IsMoving { get; private set; }
    public bool IsMatching { get; set; }
    public bool IsShowing { get; private set; }
    public bool IsVisible { get; set; }

    /// <summary>The card has just come to the front; the next hits pass it over.</summary>
    public bool LockHP { get; set; }

    public int HP { get; private set; }
    public int HPMax { get; private set; }
    public int SlotId { get; private set; }
    public ICardView? CardCtl { get; private set; }
    public SBoxCtl? BoxCtl { get; private set; }
    public SCardPool? CardPool { get; set; }
    public ECardPoolType CardPoolType { get; set; }

    public bool IsShow => status is ECardStatus.Back or ECardStatus.Front;
    public bool IsFront => status == ECardStatus.Front;
    public bool IsBack => status == ECardStatus.Back;
    public bool IsPool => status == ECardStatus.Idle;
    public bool IsMatched => status == ECardStatus.Matched;
    public SCardStyle CardStyle => game.CardStyles[styleId];
    public bool IsLocked => BoxCtl == null || BoxCtl.IsLocked;
    public bool IsEventCard => CardStyle.IsEventStyle;
    public int HPLoss => HPMax - HP;
    public int Offset => SlotId switch { 1 => -1, 2 => 1, _ => 0 };

    /// <summary>The column that faces this one from the other row of a turntable.</summary>
    public int MirrorSlotId => SlotId switch { 1 => 2, 2 => 1, _ => 0 };

    public SBoxSlot? Slot => status switch
    {
        ECardStatus.Back => BoxCtl?.BackSlots[SlotId],
        ECardStatus.Front => BoxCtl?.FrontSlots[SlotId],
        _ => null,
    };

    /// <summary>The level that the card belongs to.</summary>
    public SGame Game => game;

    /// <summary>The card between lifting and landing.</summary>
    public SCardDrag Drag => field ??= new SCardDrag(this);

    private IBoardStage Stage => game.Stage;

    public void InitHp(int aHp) => HP = HPMax = aHp;

    public void Hit() => HP = Math.Max(HP - 1, 0);

    public Task Show2Front(int aSlotId, SBoxCtl aBoxCtl) => Deal(aSlotId, aBoxCtl, ECardStatus.Front, false);

    public Task Show2Back(int aSlotId, SBoxCtl aBoxCtl) => Deal(aSlotId, aBoxCtl, ECardStatus.Back, false);

    public Task ShowAndMove2Front(int aSlotId, SBoxCtl aBoxCtl) => Deal(aSlotId, aBoxCtl, ECardStatus.Front, true);

    public Task ShowAndMove2Back(int aSlotId, SBoxCtl aBoxCtl) => Deal(aSlotId, aBoxCtl, ECardStatus.Back, true);

    /// <summary>The back card becomes the front card of its column; the box has moved it between its slots.</summary>
    public async Task BackMove2Front()
    {
        status = ECardStatus.Front;
        IsMoving = true;
        CardStyle.BackToFront(id);
        try
        {
            CardCtl?.Attach(BoxCtl!, EBoxSoltSite.Front);
            if (!IsLocked) CardCtl?.ShowToFront();
            await (CardCtl?.SlideToRow() ?? Stage.SlideCard());
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            logger.Error($"Card {id} could not slide forward.", e);
        }
        finally
        {
            IsMoving = false;
        }
    }

    public void FrontSwap2Back() => Swap(ECardStatus.Back, CardStyle.FrontToBack);

    public void BackSwap2Front() => Swap(ECardStatus.Front, CardStyle.BackToFront);

    /// <summary>The front card moves into a front slot of a box; the result is the box that it left.</summary>
    public SBoxCtl MoveTo(SBoxCtl aBoxCtl, int aSlotId)
    {
        var before = BoxCtl!;
        var slot = Slot!;
        slot.UnsetCard();
        slot.OnTook();
        BoxCtl = aBoxCtl;
        SlotId = aSlotId;
        Slot!.SetCard(this);
        Slot.OnPut();
        CardCtl?.Attach(aBoxCtl, EBoxSoltSite.Front);
        aBoxCtl.CheckMatch();
        return before;
    }

    public void ToMatching() => IsMatching = true;

    public void ToMatched()
    {
        status = ECardStatus.Matched;
        IsMatching = false;
        try
        {
            if (styleId < game.CardStyles.Count) CardStyle.FrontToMatched(id);
        }
        catch (Exception e)
        {
            // The match stands; only the style's list is behind.
            logger.Error("A match was not counted for its style.", e);
            SLogService.CatchError(e);
        }
    }

    /// <summary>Takes the card off the board or out of its style's pool.</summary>
    public void ToRemove()
    {
        PrevStatus = status;
        CardStyle.RemoveCard(this);
        Slot?.UnsetCard();
        status = ECardStatus.Matched;
        IsMatching = false;
    }

    /// <summary>Back into the pool; the caller rebuilds the styles' lists.</summary>
    public void Clear()
    {
        if (BoxCtl == null) return;
        Slot?.UnsetCard();
        CardCtl?.UnShow();
        status = ECardStatus.Idle;
    }

    public void SetCardStyle(int aStyleId)
    {
        var before = CardStyle;
        styleId = aStyleId;
        if (status == ECardStatus.Matched) return;
        before.Of(status).Remove(id);
        CardStyle.Of(status).Add(id);
    }

    public void SwapCardStyle(SCard aCard)
    {
        var own = styleId;
        SetCardStyle(aCard.styleId);
        aCard.SetCardStyle(own);
    }

    /// <summary>The hint moves the card, or lets it rest.</summary>
    public void Showup(bool aShowup)
    {
        if (IsShow && CardCtl is { IsDestroyed: false } view) view.Animate(aShowup ? "showup" : "normal");
    }

    public void OnMove() => IsVisible = CheckVisible();

    public void OnFinishDrag() => IsVisible = CheckVisible();

    private bool CheckVisible() => IsShow && SPositionConvert.InViewpoint(BoxCtl!.getSlotPos(SlotId));

    /// <summary>
    /// Deals the card into a slot. The slot is taken at once, before the picture has come, so that nothing else can
    /// take it.
    /// </summary>
    private async Task Deal(int aSlotId, SBoxCtl aBoxCtl, ECardStatus aStatus, bool aSlide)
    {
        IsShowing = true;
        try
        {
            var toFront = aStatus == ECardStatus.Front;
            if (toFront) CardStyle.PoolToFront(id);
            else CardStyle.PoolToBack(id);
            (BoxCtl, SlotId, status) = (aBoxCtl, aSlotId, aStatus);
            Slot!.SetCard(this);
            if (aSlide && !toFront) Slot.OnMove2Back();
            IsVisible = CheckVisible();
            var position = toFront ? aBoxCtl.getSlotFrontPos(aSlotId) : aBoxCtl.getSlotBackPos(aSlotId);
            if (aSlide) position.Z = DealDepth;
            CardCtl = await Stage.ShowCard(this, position);
            if (CardCtl != null)
            {
                CardCtl.Attach(aBoxCtl, toFront ? EBoxSoltSite.Front : EBoxSoltSite.Back);
                if (!toFront) CardCtl.ShowToBack();
                else if (!IsLocked) CardCtl.ShowToFront();
                if (!aSlide) CardCtl.Animate("broken");
            }
            if (!aSlide) return;
            IsMoving = true;
            await (CardCtl?.SlideToRow() ?? Stage.SlideCard());
        }
        finally
        {
            IsShowing = false;
            IsMoving = false;
        }
    }

    private void Swap(ECardStatus aStatus, Action<int> aStyleMove)
    {
        status = aStatus;
        SlotId = MirrorSlotId;
        aStyleMove(id);
        IsVisible = CheckVisible();
        CardCtl?.Attach(BoxCtl!, aStatus == ECardStatus.Front ? EBoxSoltSite.Front : EBoxSoltSite.Back);
        CardCtl?.Settle();
    }
}
