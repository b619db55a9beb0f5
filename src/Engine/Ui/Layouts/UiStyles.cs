/*
 * Keeps the text styles and button looks that layouts name, and parses the numbers and colours
 * written in them. Read fills both tables from a package's styles element, which UiPackages.Add
 * hands over before it stores that package's templates. Text then fails on a name that has not
 * been read, while Button makes a look from name and size and keeps it. UiClipParts uses Sized and
 * ReadColor too, so a change to them also reaches clip parts.
 */
using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine.Ui;

/// <summary>The named looks of texts and buttons that layouts refer to.</summary>
public sealed class UiStyles
{
    /// <summary>A text keeps this much free on its left and right.</summary>
    public const float TextAir = 24;

    private readonly Dictionary<string, TextStyle> texts = [];
    /// <summary>
    /// Holds looks read under their plain name beside made ones under name and size, such as
    /// "green_s".
    /// </summary>
    private readonly Dictionary<string, UiButtonLook> buttons = [];

    public TextStyle Text(string name) => texts.TryGetValue(name, out var style) ? style
        : throw new InvalidOperationException($"There is no text style \"{name}\".");

    /// <summary>The look of a colour: "green" takes the pictures that fit the button's size.</summary>
    public UiButtonLook Button(string name, Vector2 size)
    {
        // A look that was read wins at every size.
        if (buttons.TryGetValue(name, out var look)) return look;
        // Height decides first, width only from above 124 to 164: 180 by 150 is a "tile", as 180
        // is below 187.5, and 200 by 150 is "m".
        var fit = size.Y switch { <= 90 => "xs", <= 124 => "s", <= 164 => size.X < size.Y * 1.25f ? "tile" : "m", _ => "l" };
        var key = $"{name}_{fit}";
        if (!buttons.TryGetValue(key, out look))
            buttons.Add(key, look = new UiButtonLook($"ui/btn_{key}", name == "grey" ? null : $"ui/btn_{key}_down", $"ui/btn_grey_{fit}"));
        return look;
    }

    /// <summary>How high the title of a button of this height is written.</summary>
    public float TitleSize(float height) => height switch { < 80 => 42, <= 124 => 48, <= 164 => 58, _ => 96 };

    /// <summary>The same style in another size; its outline grows in steps.</summary>
    public static TextStyle Sized(TextStyle style, float size)
    {
        // A style without an outline must not gain one by being resized.
        if (style.Outline <= 0) return style with { Size = size };
        return style with { Size = size, Outline = size switch { < 50 => 3.5f, < 80 => 5, < 90 => 6, _ => 7 } };
    }

    internal void Read(XElement styles)
    {
        foreach (var element in styles.Elements())
        {
            var name = (string)element.Attribute("name")!;
            if (element.Name == "button")
            {
                buttons[name] = new UiButtonLook((string)element.Attribute("picture")!, (string?)element.Attribute("down"),
                    (string?)element.Attribute("disabled"), (float?)element.Attribute("press") ?? 8);
                continue;
            }
            // The style named by "like" must stand earlier, here or in a package already added, or
            // Text throws.
            var style = element.Attribute("like") is { } like ? Text(like.Value) : TextStyle.Default;
            foreach (var attribute in element.Attributes()) style = With(style, attribute.Name.LocalName, attribute.Value);
            texts[name] = style;
        }
    }

    /// <summary>
    /// Attributes apply in written order: "size" resets an existing outline to its step, so an own
    /// "outline" lasts only when written after it. Unknown names, "name" and "like" among them,
    /// change nothing.
    /// </summary>
    internal static TextStyle With(TextStyle style, string name, string value) => name switch
    {
        "size" => Sized(style, Number(value)),
        "color" => style with { Color = ReadColor(value) },
        "outline" => style with { Outline = Number(value) },
        "outlineColor" => style with { OutlineColor = ReadColor(value) },
        "drop" => style with { Drop = new Vector2(0, Number(value)) },
        "align" => style with { Align = Enum.Parse<TextAlign>(value, true) },
        "lineHeight" => style with { LineHeight = Number(value) },
        "digits" => style with { FixedDigits = value == "fixed" },
        "font" => style with { Font = value },
        _ => style,
    };

    internal static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    internal static Color ReadColor(string text)
    {
        var value = uint.Parse(text.AsSpan().TrimStart('#'), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        // Six digits get full alpha at the end: "#4A1F3A" becomes 4A1F3AFF. Eight digits already
        // end in their alpha.
        if (text.Length <= 7) value = (value << 8) | 0xFF;
        return new Color((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
    }
}
