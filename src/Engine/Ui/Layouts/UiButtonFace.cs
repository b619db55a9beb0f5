using System.Xml.Linq;

namespace Tern.Engine.Ui;

/// <summary>
/// The face of a button that its layout writes in one line: the pictures of its look, an icon and a title. They fit the
/// size in which the button is used.
/// </summary>
internal sealed class UiButtonFace
{
    private const float IconShare = 0.62f;
    private readonly UiStack line = new() { Gap = 14 };
    private readonly UiButton button;
    private readonly float? iconSize;
    private readonly UiLoader? icon;
    private readonly UiText? title;
    private string look;
    private float? high;

    /// <param name="button">Gets the face, with what its layout has not drawn itself.</param>
    /// <param name="element">Of the layout.</param>
    /// <param name="look">The name of the pictures.</param>
    public UiButtonFace(UiButton button, XElement element, string look)
    {
        this.button = button;
        this.look = look;
        (iconSize, high) = ((float?)element.Attribute("iconSize"), (float?)element.Attribute("high"));
        if (!element.Elements().Any(static part => (string?)part.Attribute("name") == "bg"))
        {
            var face = new UiImage { Name = "bg" };
            button.Insert(0, face);
            face.Fill();
        }
        if ((string?)element.Attribute("icon") is { } picture && button.Icon == null)
            line.Add(icon = new UiLoader { Name = "icon", Picture = picture });
        if ((string?)element.Attribute("text") is { } text && button.Title == null)
        {
            title = new UiText { Name = "title", Style = UiPackages.Current.Styles.Text((string?)element.Attribute("style") ?? $"button.{look}"), Hugs = true };
            title.Text = UiAttributes.Words(text);
            line.Add(title);
        }
        if (line.Children.Count > 0) button.Add(line);
        Fit();
    }

    public string Look
    {
        set
        {
            look = value;
            Fit();
        }
    }

    /// <summary>How high the title is written, whatever the button's size.</summary>
    public float High
    {
        set
        {
            high = value;
            Fit();
        }
    }

    public void Fit()
    {
        var styles = UiPackages.Current.Styles;
        button.Look = styles.Button(look, button.Size);
        var air = MathF.Min(UiStyles.TextAir, button.Width / 10);
        line.SetSize(button.Width - 2 * air, button.Height);
        line.SetPosition(air, 0);
        var room = line.Width;
        if (icon != null)
        {
            var size = iconSize ?? button.Height * IconShare;
            icon.SetSize(size, size);
            room -= size + line.Gap;
        }
        if (title == null) return;
        title.Height = line.Height;
        title.MaxWidth = room;
        title.Style = UiStyles.Sized(title.Style, high ?? styles.TitleSize(button.Height));
    }
}
