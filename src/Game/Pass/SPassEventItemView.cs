namespace tern.Game;

/// <summary>A step of the pass. Its number counts from 0, which is the star where everybody begins.</summary>
internal sealed class SPassEventItemView(SUIPassEventItem aUi)
{
    private readonly SPassEventSideView left = new(aUi.m_left, false);
    private readonly SPassEventSideView right = new(aUi.m_right, true);

    public SUIPassEventItem Node { get; } = aUi;

    public void SetData(SPassEventInstanceLv aLv)
    {
        left.SetData(aLv);
        right.SetData(aLv);
        var marker = Node.m_lv;
        marker.m_star.Visible = aLv.Index == 1;
        marker.m_texLv.Text = aLv.Index == 1 ? "" : $"{aLv.Index - 1}";
    }

    /// <param name="aIsReached">The bar has come here.</param>
    public void UpdateView(bool aIsReached)
    {
        var marker = Node.m_lv;
        var isNew = aIsReached && marker.m_state.SelectedIndex == 0;
        marker.m_state.Set(aIsReached);
        if (isNew) marker.ClipSet!.Play("goEffect").Forget();
        left.UpdateView(aIsReached);
        right.UpdateView(aIsReached);
    }
}
