using Tern.Engine.Ui;

namespace Tern.Gallery;

/// <summary>Fills what a screen would fill: empty texts, pictures, bars and lists.</summary>
internal static class Samples
{
    private const int Rows = 12;
    private static readonly (string Part, string Text)[] Texts =
        [("time", "23:59:59"), ("count", "120"), ("value", "120"), ("amount", "x120"), ("coin", "12,480"), ("lv", "48"), ("badge", "9"), ("rank", "128")];

    public static void Fill(UiNode node)
    {
        switch (node)
        {
            case UiTextInput:
                break;
            case UiText { Text: "" } text:
                text.Text = Array.Find(Texts, known => node.Name.Contains(known.Part, StringComparison.OrdinalIgnoreCase)).Text ?? "Beispiel";
                break;
            case UiLoader { Picture: null } loader:
                loader.Picture = "icons/icons/icon_star";
                break;
            case UiProgressBar { Value: 0 } bar:
                bar.Value = bar.Max * 0.6f;
                break;
            case UiList { ItemCount: 0 } list when list.Item.Length > 0:
                list.ItemRenderer ??= static (_, item) => Fill(item);
                list.ItemCount = Rows;
                return;
            case UiButton { Look: null } button when button.Find("bg") is UiImage { Picture: null }:
                button.Look = UiPackages.Current.Styles.Button("yellow", button.Size);
                break;
        }
        if (node is not UiComponent component) return;
        foreach (var child in component.Children.ToArray()) Fill(child);
    }
}
