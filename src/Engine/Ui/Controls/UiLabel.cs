namespace Tern.Engine.Ui;

/// <summary>A component with a text and a picture to set from outside: its parts "title" and "icon".</summary>
public class UiLabel : UiComponent
{
    public virtual UiText? Title => Find("title") as UiText;

    public virtual UiImage? Icon => Find("icon") as UiImage;

    public string Text
    {
        get => Title?.Text ?? "";
        set
        {
            if (Title is { } title) title.Text = value;
        }
    }

    /// <summary>The label is as wide as its text and this much more, but never narrower than high; 0 for a fixed width.</summary>
    public float Hugs { get; set; }

    public string? Picture
    {
        get => Icon?.Picture;
        set
        {
            if (Icon is { } icon) icon.Picture = value;
        }
    }

    protected override void Arrange()
    {
        base.Arrange();
        if (Hugs <= 0 || Title is not { } title) return;
        title.Hugs = true;
        Width = MathF.Max(Height, title.Width + Hugs);
        title.X = (Width - title.Width) / 2;
    }
}
