using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>Uses the items of the level, or offers one that the player has not got.</summary>
public sealed class SGameBottomViewModel : SViewModelBase
{
    private readonly SGameBottomView view;

    public SGameBottomViewModel(SGameBottomView aView)
    {
        view = aView;
        Clicks = [.. SLevelItem.All.Select(item => new UiCommand(() => OnClick(item)))];
    }

    public UiCommand ClickItemHammer => Clicks[0];
    public UiCommand ClickItemMagic => Clicks[1];
    public UiCommand ClickItemFrost => Clicks[2];
    public UiCommand ClickItemRefresh => Clicks[3];

    /// <summary>One for each of <see cref="SLevelItem.All"/>.</summary>
    public IReadOnlyList<UiCommand> Clicks { get; }

    private async Task OnClick(SLevelItem item)
    {
        var game = SGame.Inst;
        // While another item is at work a press changes nothing, and spoils no guide.
        if (!game.IsGameing || game.IsLock) return;
        var guide = SViewCtl.Inst.GuideView;
        var isOwned = SPlayer.Inst.ItemCounts[item.Id] > 0;
        if (isOwned || guide.GetEGuideType() == item.Guide)
        {
            if (!game.CanUse(item.Id)) return;
            // Nothing acts that was not paid for. Who has none follows the guide for free.
            if (isOwned && !await SViewCtl.Inst.UseLevelItem(item.Id, 1)) return;
            guide.CloseGuideView(item.Guide);
            SClientCfg.Inst.SaveData(item.Guide);
            view.ChangeCounter();
            await item.Use(game);
        }
        else
        {
            SItemBuyView.Open(item.Id);
        }
        SViewCtl.GameItemBeforeUseHook();
        if (item.Rest > 0) await STask.Delay(item.Rest);
    }
}
