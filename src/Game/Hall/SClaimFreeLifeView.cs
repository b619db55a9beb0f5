namespace tern.Game;

/// <summary>The free lives in a window, from where lives are offered for coins.</summary>
public sealed class SClaimFreeLifeView : SScreen<SUIClaimFreeLife>
{
    private SFreeLifeList lives = null!;

    protected internal override void OnCreate()
    {
        lives = new SFreeLifeList(UI.m_goFreeLifeList, ShowCount);
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
    }

    protected internal override void OnShow()
    {
        lives.Refresh();
        UI.m_show.Play().Forget();
    }

    protected override void OnSecond() => lives.Follow();

    private void ShowCount()
    {
        UI.m_list.Set(lives.Count > 0);
        UI.m_textCount.Text = $"{lives.Count}";
    }
}
