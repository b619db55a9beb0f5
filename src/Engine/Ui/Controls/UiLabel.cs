namespace Tern.Engine.Ui;

/// <summary>A component with a text and a picture to set from outside: its parts "title" and "icon".</summary>
public class UiLabel : UiComponent
{
    public UiText? Title => Find("title") as UiText;

    public UiImage? Icon => Find("icon") as UiImage;

    public string Text
    {
        get => Title?.Text ?? "";
        set
        {
            if (Title is { } title) title.Text = value;
        }
    }

    public string? Picture
    {
        get => Icon?.Picture;
        set
        {
            if (Icon is { } icon) icon.Picture = value;
        }
    }
}
