/*
 * Mirrors the box's stock count in a label and a bar. It draws once on awake, then again on each
 * change event, when it also plays a clip. The subscription made on awake is undone on destroy, so
 * the box does not keep calling a dead view.
 */
using System.Globalization;
using System.Numerics;

namespace tern.Game;

/// <summary>What a one-column box still has in stock, as a number and a bar on its lower edge.</summary>
public sealed class SBoxPreparCardCountView : PartSprite
{
    /// <summary>From the middle of the box.</summary>
    public static readonly Vector3 Place = new(0, -1.09f, 0);

    private const float LeastFill = 25;
    private const float FullFill = 126;
    private static readonly TextStyle Look = new() { Size = 34, Outline = 3.5f };

    private readonly SBoxCtl box;
    private readonly ClipPlayer player;
    private readonly ScenePart progressCount;
    private readonly TextBlock textCount = new() { Style = Look };
    private readonly int maxCount;

    internal SBoxPreparCardCountView(SBoxCtl box, ClipFile clips) : base(clips)
    {
        this.box = box;
        Role = BoardRole.Overlay;
        player = new ClipPlayer(clips, this);
        progressCount = this["progress_count"];
        this["text_count"].Label = textCount;
        // The stock at construction counts as a full bar, so build this view before cards are
        // drawn from it.
        maxCount = box.PreparCardCount;
    }

    protected override void OnAwake()
    {
        Show();
        box.OnPreparCardCountChanged += OnPreparCardCountChanged;
    }

    protected override void OnDestroy() => box.OnPreparCardCountChanged -= OnPreparCardCountChanged;

    private void OnPreparCardCountChanged()
    {
        Show();
        player.Play("OnPreparCardCountChanged");
    }

    private void Show()
    {
        textCount.Text = box.PreparCardCount.ToString(CultureInfo.InvariantCulture);
        progressCount.Visible = box.PreparCardCount > 0;
        // With 10 at the start, 5 left give 126 * 5 / 10 = 63, while 1 left would give 12.6 and is
        // held at 25. The inner Max avoids dividing by zero for a box that starts empty.
        progressCount.Size = progressCount.Size with { X = MathF.Max(LeastFill, FullFill * box.PreparCardCount / Math.Max(1, maxCount)) };
    }
}
