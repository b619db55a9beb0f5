using Quill.UI.ViewModels;

namespace tern.Game.Test;

/// <summary>Counts one item under two keys: by its name and, as the game does, by its number.</summary>
public sealed class BindTestViewModel : SViewModelBase
{
    private int count;

    public BindTestViewModel()
    {
        Items = [];
        Items.CollectionChanged += (_, _) => OnPropertyChanged(nameof(Items));
        ItemCounts = new SItems(Items);
        ClickTest1 = new UiCommand(OnTest1);
        ClickTest2 = new UiCommand(OnTest2);
        ItemCounts[EItemId.GameCardChange] = 0;
    }

    public int Count { get => count; set => Set(ref count, value); }

    public SSuperItemDictionary Items { get; }

    public SItems ItemCounts { get; }

    public UiCommand ClickTest1 { get; }

    public UiCommand ClickTest2 { get; }

    private void OnTest1() => Items[$"i{EItemId.GameCardChange}"]++;

    private void OnTest2() => ItemCounts[EItemId.GameCardChange]++;
}
