using Quill.UI.Animations;

namespace tern.Game;

/// <summary>The shop doors. They are closed while hall and level change places.</summary>
public sealed class SGameLoadingWindow : SWindow
{
    public override string UIPackageName => "Components";

    public override string UIName => "GameLoading";

    public override SWindowType WindowType => SWindowType.FULL;

    /// <summary>The doors before a hard level are red.</summary>
    public void SetIsHard(bool aIsHard) => ((SUIGameLoading)UI!).m_look.Set(aIsHard);

    protected override void OnCreate()
    {
        Modal = true;
        SetFullScreen();
        var player = UI!.ClipSet![null];
        EnterAnimation = new SClipAnimation(player, "In");
        ExitAnimation = new SClipAnimation(player, "Out");
    }
}
