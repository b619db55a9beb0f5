using Tern.Engine;
using Tern.Engine.Ui;

namespace Quill.UI.Animations;

/// <summary>Plays a clip on the parts of a window.</summary>
public class SClipAnimation(ClipPlayer player, string clip) : SUIAnimation
{
    private const string Show = "show";
    private const string Hide = "hide";

    /// <summary>
    /// How a screen comes and goes when its code says nothing: by the clips of its own file, else, where it has a
    /// panel, as every window does.
    /// </summary>
    public static (IAnimation? Enter, IAnimation? Exit) Of(UiComponent content)
    {
        if (Animator(content) is not { } player) return (null, null);
        return (new SClipAnimation(player, Show), player.File.Find(Hide) == null ? null : new SClipAnimation(player, Hide));
    }

    public override IAnimation Play(ITweenTarget aComponent)
    {
        Begin();
        EndWith(player.Play(clip));
        return this;
    }

    public override void Reset(ITweenTarget aComponent)
    {
        player.Play(clip);
        player.Skip();
    }

    protected override void Halt()
    {
        if (player.State == clip) player.Skip();
    }

    private static ClipPlayer? Animator(UiComponent content)
    {
        if (content.ClipSet is { } own && own.File.Find(Show) is { } clip) return own[clip.Animator];
        var common = Assets.Current.PathOf("motion/window.json");
        return content.Find("panel") != null && File.Exists(common) ? new ClipPlayer(ClipFile.Open(common), content) : null;
    }
}
