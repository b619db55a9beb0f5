using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Gallery;

/// <summary>
/// Components in all their states: large ones fill a shot, small ones share one, each with its name above.
/// </summary>
internal static class Components
{
    private const float Gap = 40;
    private const float CaptionHeight = 40;

    public static IEnumerable<(string Package, IReadOnlyList<byte[]> Shots)> Shoot(GameDriver driver, Options options)
    {
        var names = UiPackages.Current.Names.Where(options.Wants).Order(StringComparer.Ordinal);
        foreach (var package in names.GroupBy(static name => name[..name.IndexOf('/')]).ToArray())
        {
            var shots = new List<byte[]>();
            var page = NewPage();
            float x = Gap, y = Gap, row = 0;
            foreach (var name in package)
            {
                var component = UiPackages.Current.Create(name);
                // Those that nobody has drawn yet have no size.
                if (component.Width == 0)
                {
                    component.Destroy();
                    continue;
                }
                foreach (var (state, apply) in States(component).ToArray())
                {
                    var part = UiPackages.Current.Create(name);
                    Samples.Fill(part);
                    apply(part);
                    var isScreen = part.Width > 900 && part.Height > 900;
                    if (x > Gap && x + part.Width > VirtualScreen.Width - Gap) (x, y, row) = (Gap, y + row + Gap, 0);
                    if (y > Gap && (isScreen || y + part.Height + CaptionHeight > VirtualScreen.Height))
                    {
                        Take();
                        (x, y, row) = (Gap, Gap, 0);
                    }
                    page.Add(part);
                    part.SetPosition(isScreen ? 0 : x, isScreen ? 0 : y + CaptionHeight);
                    Caption(state.Length == 0 ? name[(package.Key.Length + 1)..] : state, x, y, part.Width);
                    x += MathF.Max(part.Width, 140) + Gap;
                    row = MathF.Max(row, part.Height + CaptionHeight);
                    if (isScreen) y = VirtualScreen.Height;
                }
                component.Destroy();
            }
            if (page.Children.Count > 1) Take();
            yield return (package.Key, shots);

            void Take()
            {
                driver.Pass(0.6);
                shots.Add(driver.Shoot());
                page.Destroy();
                page = NewPage();
            }

            void Caption(string text, float left, float top, float width)
            {
                var caption = new UiText { Style = new TextStyle { Size = 26, Color = new Color(0x1E, 0x3A, 0x44) }, Text = text };
                page.Add(caption);
                caption.SetSize(MathF.Max(width, 160), CaptionHeight);
                caption.SetPosition(left, top);
            }
        }
    }

    private static UiComponent NewPage()
    {
        var page = new UiComponent();
        UiRoot.Current.Add(page);
        page.Fill();
        var ground = new UiGraph { Color = new Color(0x9A, 0xD6, 0xD3), Bottom = new Color(0x7F, 0xC4, 0xC6) };
        page.Add(ground);
        ground.Fill();
        return page;
    }

    /// <summary>The component as it is built, then every other page of each controller, then what a press does.</summary>
    private static IEnumerable<(string Name, Action<UiComponent> Apply)> States(UiComponent component)
    {
        yield return ("", static _ => { });
        foreach (var controller in component.Controllers)
        {
            for (var page = 1; page < controller.PageCount; page++)
            {
                var (name, index) = (controller.Name, page);
                yield return ($"{name}={controller.PageName(page)}", part => part.Controller(name).SelectedIndex = index);
            }
        }
        if (component is not UiButton { Look: not null }) yield break;
        yield return ("pressed", static part => ((UiButton)part).Hold());
        yield return ("disabled", static part => ((UiButton)part).Enabled = false);
    }
}
