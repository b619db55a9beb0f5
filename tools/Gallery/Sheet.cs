using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Gallery;

/// <summary>One picture of a component: whole screens by themselves, smaller parts with all their pages side by side.</summary>
internal static class Sheet
{
    private const float Gap = 40;

    public static void Draw(GameDriver driver, string name, string folder)
    {
        var root = UiRoot.Current;
        root.RemoveAll();
        var ground = new UiGraph { Color = new Color(0x7C, 0xC9, 0xC6), Bottom = new Color(0x4F, 0xA5, 0xA8) };
        root.Add(ground);
        ground.Fill();
        var first = UiPackages.Current.Create(name);
        var states = States(first).ToList();
        if (first.Width > 700 && first.Height > 1000)
        {
            for (var i = 0; i < states.Count; i++)
            {
                var screen = i == 0 ? first : UiPackages.Current.Create(name);
                states[i].Apply(screen);
                root.Add(screen);
                driver.Pass(0.5);
                driver.Save(Path.Combine(folder, $"{name}{(i == 0 ? "" : "." + states[i].Name)}.png"));
                root.Remove(screen);
            }
            return;
        }
        float x = Gap, y = Gap, row = 0;
        foreach (var state in states)
        {
            var part = UiPackages.Current.Create(name);
            state.Apply(part);
            if (x + part.Width > VirtualScreen.Width - Gap && x > Gap)
            {
                x = Gap;
                y += row + Gap;
                row = 0;
            }
            root.Add(part);
            part.SetPosition(x, y);
            x += part.Width + Gap;
            row = MathF.Max(row, part.Height);
        }
        driver.Pass(0.5);
        driver.Save(Path.Combine(folder, name + ".png"));
    }

    /// <summary>The component as it is built, then every other page of each controller.</summary>
    private static IEnumerable<(string Name, Action<UiComponent> Apply)> States(UiComponent component)
    {
        yield return ("", static _ => { });
        foreach (var controller in component.Controllers)
        {
            for (var page = 1; page < controller.PageCount; page++)
            {
                var (name, index) = (controller.Name, page);
                yield return ($"{name}-{index}", part => part.Controller(name).SelectedIndex = index);
            }
        }
    }
}
