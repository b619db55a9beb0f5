using Quill.UI.Animations;

namespace tern.Game;

/// <summary>The shop doors. They are closed while hall and level change places.</summary>
public sealed class SGameLoadingWindow : SDialog<SGameLoadingWindow, SUIGameLoading>
{
    /// <summary>The doors before a hard level are red.</summary>
    public void SetIsHard(bool aIsHard) => UI.m_look.Set(aIsHard);

    protected override void OnCreate()
    {
        base.OnCreate();
        var player = UI.ClipSet![null];
        EnterAnimation = new SClipAnimation(player, "In");
        ExitAnimation = new SClipAnimation(player, "Out");
    }
}
