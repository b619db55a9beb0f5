using Quill.UI.Binding;
using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>The buttons of a window that outlive it: each asks the window that is there for one thing.</summary>
public abstract class SAskingViewModel : SViewModelBase
{
    protected SAskingViewModel() => (ClickClose, CloseSuccessRequest) = Button();

    public UiCommand ClickClose { get; }
    public InteractionRequest CloseSuccessRequest { get; }

    protected (UiCommand Click, InteractionRequest Request) Button()
    {
        var request = new InteractionRequest(this);
        return (new UiCommand(() => request.Raise()), request);
    }
}
