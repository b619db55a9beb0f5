using Quill.UI.Binding;
using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>The buttons of an album window. Each asks the window for one thing.</summary>
public abstract class SThemeCollectViewModel : SViewModelBase
{
    protected SThemeCollectViewModel() => (ClickClose, CloseSuccessRequest) = Button();

    public UiCommand ClickClose { get; }
    public InteractionRequest CloseSuccessRequest { get; }

    protected (UiCommand Click, InteractionRequest Request) Button()
    {
        var request = new InteractionRequest(this);
        return (new UiCommand(() => request.Raise()), request);
    }
}

public sealed class SThemeCollectOpenPacakgeViewModel : SThemeCollectViewModel
{
    public SThemeCollectOpenPacakgeViewModel() => (ClickStop, StopSuccessRequest) = Button();

    /// <summary>The player has seen enough of the animation.</summary>
    public UiCommand ClickStop { get; }
    public InteractionRequest StopSuccessRequest { get; }
}
