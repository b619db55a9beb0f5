namespace Tern.Engine;

/// <summary>Shows a figure at the place of its scene object.</summary>
public class FigureRenderer : SpriteRenderer
{
    public ClipFigure? Figure { get; set; }

    protected internal override void Draw(Painter painter) => Figure?.Draw(painter);

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Figure != null) Figure.IsShown = true;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (Figure != null) Figure.IsShown = false;
    }

    protected override void OnDestroy() => Figure?.Dispose();
}
