namespace tern.Game;

/// <summary>Shows every badge and hands the chosen one to whoever asked.</summary>
public sealed class SUnionSelectBadgeView : SScreen<SUIUnionSelectBadge>
{
    private TaskCompletionSource<int?> choice = new();

    /// <summary>Ends when the player has chosen a badge, or none.</summary>
    public static Task<int?> Choose()
    {
        var root = SViewCtl.Inst.uiUnionSelectBadge;
        root.Show();
        return root.View<SUnionSelectBadgeView>().choice.Task;
    }

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.m_goBadgesItemView.ItemRenderer = (index, cell) =>
        {
            var (item, flag) = ((SUIUnionSelectBadgeItem)cell, SGameConfig.Inst.Flags.Values.ElementAt(index));
            item.m_icon.Show(SViewCtl.GetUnionFlagSprite(flag.id));
            item.Command = new UiCommand(() =>
            {
                choice.TrySetResult(flag.id);
                Root.Hide();
            });
        };
    }

    protected internal override void OnShow()
    {
        choice = new TaskCompletionSource<int?>();
        UI.m_goBadgesItemView.ItemCount = SGameConfig.Inst.Flags.Count;
        UI.m_show.Play().Forget();
    }

    protected internal override void OnHide() => choice.TrySetResult(null);
}
