using CommunityToolkit.Mvvm.ComponentModel;

namespace tern.Game;

/// <summary>Base of plain models that tell of their changes.</summary>
public abstract class SModel : ObservableObject
{
    protected SModel()
    {
    }
}
