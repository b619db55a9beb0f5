using Tern.Engine;
using Tern.Engine.Ui;

namespace Quill.UI.Animations;

/// <summary>Plays a clip on the parts of a window.</summary>
public class SClipAnimation(ClipPlayer player, string clip) : SUIAnimation
{
    private const string Show = "show";
    private const string Hide = "hide";

    /// <summary>As long as every window takes to go.</summary>
    private const float FadeSeconds = 0.16f;

    /// <summary>
    /// How a window comes and goes when its code says nothing: by the clips of its own file, else, where it has a
    /// panel, as every window does.
    /// </summary>
    public static (IAnimation? Enter, IAnimation Exit) Of(UiComponent content) =>
        Animator(content) is { } player ? (new SClipAnimation(player, Show), ExitOf(player)) : (null, FadeOut());

    /// <summary>How a screen goes that comes by itself.</summary>
    public static IAnimation ExitOf(UiComponent content) => Own(content) is { } player ? ExitOf(player) : FadeOut();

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

    private static IAnimation ExitOf(ClipPlayer player) => player.File.Find(Hide) == null ? FadeOut() : new SClipAnimation(player, Hide);

    private static SAlphaAnimation FadeOut() => new(1, 0, FadeSeconds);

    private static ClipPlayer? Own(UiComponent content) =>
        content.ClipSet is { } own && own.File.Find(Show) is { } clip ? own[clip.Animator] : null;

    private static ClipPlayer? Animator(UiComponent content)
    {
        if (Own(content) is { } own) return own;
        var common = Assets.Current.PathOf("motion/window.json");
        return content.Find("panel") != null && File.Exists(common) ? new ClipPlayer(ClipFile.Open(common), content) : null;
    }
}
