using Tern.Engine.Ui;

namespace tern.Game;

/// <summary>
/// Keeps a part of the interface out of what notches and round corners cover, at the upper right edges, the lower left ones or
/// all of them. A desktop's screen has none.
/// </summary>
public sealed class SSafeAreaAdjuster(UiNode aPart)
{
    public bool EnableTopSafeArea { get; set { field = value; AdjustSafeArea(); } }

    public bool EnableBottomSafeArea { get; set { field = value; AdjustSafeArea(); } }

    private void AdjustSafeArea()
    {
        var covered = SMain.BannerSafeArea;
        var (right, top) = EnableTopSafeArea ? (covered.Z, covered.Y) : default;
        var (left, bottom) = EnableBottomSafeArea ? (covered.X, covered.W) : default;
        var whole = aPart.Parent?.Size ?? aPart.Size;
        aPart.SetPosition(left, top);
        aPart.SetSize(whole.X - left - right, whole.Y - top - bottom);
    }
}
