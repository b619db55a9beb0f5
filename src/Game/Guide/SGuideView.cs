using System.Numerics;

namespace tern.Game;

/// <summary>
/// Shows one guide at a time over the screen that it is about. What the guide points at stays in the light and can be
/// pressed; the screen that owns it then closes the guide.
/// </summary>
public sealed partial class SGuideView : SScreen<SUIGuide>
{
    private const string EggIcon = "ui/images/icons/icon_egg";
    private const int Pause = 1000;
    private const int GiftCount = 3;

    /// <summary>A shelf on the screen.</summary>
    private static readonly Vector2 ShelfSize = new(360, 250);

    private EGuideType guideType;
    private bool isGuiding;
    private bool isFirstMove;

    private static SViewCtl Flow => SViewCtl.Inst;

    /// <summary>The guide that is up; <see cref="EGuideType.Normal"/> without one.</summary>
    public EGuideType GetEGuideType() => isGuiding ? guideType : EGuideType.Normal;

    public bool GetIsGuiding() => isGuiding;

    /// <summary>The button of the item bar that an item has; none while the bar is not there.</summary>
    public static UiNode? ItemButton(EItemId aItemId) =>
        SLevelItem.All.FirstOrDefault(row => row.Id == aItemId) is { } item ? Flow.GameBottomView.Node.Find(item.Button) : null;

    /// <summary>Shows a guide. Nobody waits for it: it ends with what the player does.</summary>
    public void SetData(EGuideType aGuideType)
    {
        logger.Debug("SetData:" + aGuideType);
        if (isGuiding) End();
        Clear();
        guideType = aGuideType;
        isGuiding = true;
        isEvent = false;
        try
        {
            SetUp(aGuideType);
        }
        catch (Exception e)
        {
            SLogService.CatchError(e);
            logger.Error($"The guide {aGuideType} cannot be shown.", e);
            End();
        }
        if (isGuiding) Root.Show();
    }

    /// <summary>Closes the guide if it is this one that is up: the player has done what it shows.</summary>
    public void CloseGuideView(EGuideType aGuideType)
    {
        if (isGuiding && guideType == aGuideType) End();
    }

    /// <summary>The player has read the tip. Guides that wait for a press on something else stay.</summary>
    public void OnButtonBack()
    {
        if (!isGuiding || UI.m_ends.SelectedPage != SUIGuide.ends_back) return;
        End();
        if (guideType == EGuideType.Egg) SClientCfg.Inst.SaveData(EGuideType.Egg);
        else if (startGuides.ContainsKey(guideType)) Flow.GameStartView.OnGuided(guideType);
    }

    /// <summary>The first move is made, or the player leaves the first level.</summary>
    public void CloseFristHand()
    {
        if (!isGuiding || guideType != EGuideType.Frist) return;
        End();
        SLogService.CreateLog("completeLevel1Guide").CommitLauncher();
    }

    /// <summary>A level begins: shows the guides that are due on it.</summary>
    public async Task GuideListen()
    {
        var levels = SClientCfg.Inst;
        if (SGame.Inst.PlayLevel is not { } level) return;
        if (level.ShowId == levels.FirstOpenLv) SetData(EGuideType.Frist);
        if (level.ShowId == levels.SecondOpenLv) SetData(EGuideType.SecondLv);
        var due = SLevelItem.All.FirstOrDefault(row => row.OpenLv == level.ShowId && !levels.IsGuided(row.Guide));
        if (due == null) return;
        // From here on nobody plays until the guide is up.
        UI.Opaque = true;
        Root.Show();
        try
        {
            SGuideItemView.Open(new SRewardItem(due.Id, GiftCount));
        }
        catch
        {
            End();
            throw;
        }
        await WaitUntil(static () => !Flow.uiGuideItem.Active);
        await Delay(Pause);
        await WaitUntil(static () => SGame.Inst.IsGameing);
        SetData(due.Guide);
    }

    /// <summary>The first event card of a player's life was struck: the level waits while it is explained.</summary>
    public void GuideEgg()
    {
        if (SClientCfg.Inst.IsGuided(EGuideType.Egg)) return;
        SClientCfg.Inst.SaveData(EGuideType.Egg);
        SetData(EGuideType.Egg);
    }

    protected internal override void OnCreate() => UI.m_buttonBack.Click += OnButtonBack;

    protected internal override void OnShow()
    {
        Node.Visible = true;
        if (SGame.Exist() && SGame.Inst.PlayLevel != null && !startGuides.ContainsKey(guideType)) FollowLevel(SGame.Inst).Forget();
    }

    protected internal override void OnDestroy() => isGuiding = isFirstMove = false;

    private void SetUp(EGuideType type)
    {
        var texts = SLocalization.Inst;
        switch (type)
        {
            case EGuideType.Frist:
                isFirstMove = true;
                UI.ShowTip(texts.GetText("guide.first"), AreaOf(SGame.Inst.Boxes[0]), false);
                ShowFirstMove().Forget();
                break;
            case EGuideType.SecondLv:
                var clock = AreaOf(Flow.GameTopView.Node.Find("goGuideTimeInfo"));
                UI.Spotlight(clock);
                UI.ShowTip(texts.GetText("guide.second"), clock, true);
                break;
            case EGuideType.Egg:
                SGame.Inst.Pause();
                UI.Spotlight(null);
                UI.ShowTip(texts.GetText("guide.egg"), null, true, EggIcon);
                break;
            default:
                if (startGuides.ContainsKey(type)) SetUpStart(type);
                else if (SLevelItem.All.FirstOrDefault(row => row.Guide == type) is { } item) Point(ItemButton(item.Id), item.GuideText, false);
                else SetUpHall(type);
                break;
        }
    }

    /// <summary>Guides of a level show only while it is played: they make way for whatever stops it, and end with it.</summary>
    private async Task FollowLevel(SGame game)
    {
        for (var play = game.PlayNumber; play == game.PlayNumber && !game.Closed && !game.IsGivenUp && game.Status != EPlayStatus.Win;)
        {
            // The egg has stopped the level itself.
            Node.Visible = game.IsGameing || GetEGuideType() == EGuideType.Egg;
            await DelayFrame(1);
        }
        End();
    }

    private async Task ShowFirstMove()
    {
        while (isFirstMove)
        {
            // The player may have moved something else meanwhile, so each round looks anew.
            if (SGame.Inst.DragCard == null && FindFirstMove() is var (from, to)) await UI.CarryHand(from, to);
            UI.m_goFristHand.Visible = isFirstMove;
            await Delay(Pause);
        }
    }

    /// <summary>A good, and the place where it completes a row.</summary>
    private static (Vector2 From, Vector2 To)? FindFirstMove()
    {
        var game = SGame.Inst;
        foreach (var box in game.FrontBox3s)
            for (var slot = box.cols - 1; slot >= 0; slot--)
                if (box.FrontSlots[slot].Card is { } card && game.FrontBox3s.Find(other => other != box && Completes(other, card)) is { } target)
                    return (Middle(box, slot), Middle(target, target.OptimumSlotId));
        return null;
    }

    private static bool Completes(SBoxCtl box, SCard card) =>
        box.OptimumSlotId >= 0 && box.FrontSlots.Count(slot => slot.Card?.styleId == card.styleId) == box.cols - 1;

    private static Vector2 Middle(SBoxCtl box, int slot) => BoardSpace.ToScreen(box.getSlotPos(slot) + BoardSpace.Middle);

    private static Rect AreaOf(SBoxCtl box)
    {
        var middle = Middle(box, 0);
        return new Rect(middle.X - ShelfSize.X / 2, middle.Y - ShelfSize.Y / 2, ShelfSize.X, ShelfSize.Y);
    }

    private static Rect? AreaOf(UiNode? node)
    {
        if (node == null) return null;
        var corner = node.ToScreen(Vector2.Zero);
        var size = node.ToScreen(node.Size) - corner;
        return new Rect(corner.X, corner.Y, size.X, size.Y);
    }

    /// <summary>Leaves one thing in the light and says what it is.</summary>
    private void Point(UiNode? target, string text, bool endsByReading, float edge = 0)
    {
        var area = AreaOf(target) is { } own ? new Rect(own.X - edge, own.Y - edge, own.Width + 2 * edge, own.Height + 2 * edge) : (Rect?)null;
        UI.Spotlight(area);
        UI.ShowTip(SLocalization.Inst.GetText(text), area, endsByReading);
    }

    private void End()
    {
        var heldLevel = GetEGuideType() == EGuideType.Egg;
        isGuiding = false;
        Clear();
        Root.Hide();
        // The level waited while its card was explained.
        if (heldLevel && SGame.Exist()) SGame.Inst.Resume();
    }

    private void Clear()
    {
        isFirstMove = UI.Opaque = false;
        UI.m_shade.Visible = UI.m_tip.Visible = false;
        UI.HideHand();
    }
}
