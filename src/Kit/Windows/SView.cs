using Quill.UI.Animations;
using Tern.Engine.Ui;

namespace Quill.UI;

/// <summary>
/// A plain panel: a designed component that comes onto the screen and leaves it the moment it is asked to, without a
/// manager.
/// </summary>
public abstract class SView : IView
{
    protected static readonly ILog logger = LogManager.GetLogger(typeof(SWindow));

    private bool isHiding;

    public virtual IAnimation? EnterAnimation { get; set; }

    public virtual IAnimation? ExitAnimation { get; set; }

    public virtual string? Name { get; set; }

    public abstract string UIPackageName { get; }

    public abstract string UIName { get; }

    public UiComponent? UI { get; private set; }

    public bool isShowing => UI?.Parent != null;

    public void Create()
    {
        if (UI != null) return;
        UI = UiPackages.Current.Create($"{UIPackageName}/{UIName}");
        var (enter, exit) = SClipAnimation.Of(UI);
        EnterAnimation ??= enter;
        ExitAnimation ??= exit;
        OnCreate();
    }

    public void Show(bool ignoreAnimation = false)
    {
        Create();
        var component = UI!;
        // Shown again while it fades out, it stays.
        isHiding = false;
        ExitAnimation?.Stop();
        OnBeforeShow();
        UiRoot.Current.Add(component);
        if (!Play(EnterAnimation, component, ignoreAnimation, OnShow)) OnShow();
    }

    public void Hide(bool ignoreAnimation = false)
    {
        if (!isShowing || isHiding) return;
        isHiding = true;
        EnterAnimation?.Stop();
        if (!Play(ExitAnimation, UI!, ignoreAnimation, Leave)) Leave();
    }

    public void SetFullScreen()
    {
        if (UI == null) return;
        UI.SetPosition(0, 0);
        UI.SetSize(UiRoot.Current.Width, UiRoot.Current.Height);
        UI.AnchorX = UI.AnchorY = UiAnchor.Stretch;
    }

    public void SetSize(float width, float height) => UI?.SetSize(width, height);

    /// <summary>Gives the component back; the next show makes a new one.</summary>
    public void Dispose()
    {
        isHiding = false;
        UI?.Destroy();
        UI = null;
    }

    protected virtual void OnCreate()
    {
    }

    protected virtual void OnBeforeShow()
    {
    }

    protected virtual void OnShow()
    {
    }

    protected virtual void OnBeforeClose()
    {
    }

    protected virtual void OnClose()
    {
    }

    private void Leave()
    {
        // A new show has taken the panel back.
        if (!isHiding) return;
        isHiding = false;
        try
        {
            OnBeforeClose();
        }
        finally
        {
            UiRoot.Current.Remove(UI!);
        }
        OnClose();
    }

    private static bool Play(IAnimation? animation, UiComponent component, bool ignoreAnimation, Action ended)
    {
        if (animation == null) return false;
        if (ignoreAnimation)
        {
            animation.Reset(component);
            return false;
        }
        animation.OnEnd(ended).Play(component);
        return true;
    }
}
