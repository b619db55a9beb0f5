namespace tern.Game;

/// <summary>Short messages over everything.</summary>
internal sealed class STips : IDisposable
{
    private const float Top = 760;
    private STipView? view;

    public void Show(string aText)
    {
        view ??= new STipView(SUITip.CreateInstance()!);
        view.Tip.SetPosition((UiRoot.Current.Width - view.Tip.Width) / 2, Top);
        view.Tip.Touchable = false;
        UiRoot.Current.AddOnTop(view.Tip);
        view.SetTip(aText);
    }

    public void Dispose() => view?.Tip.Destroy();
}
