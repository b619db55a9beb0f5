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

public sealed class SThemeCollectMainViewModel : SThemeCollectViewModel
{
    public SThemeCollectMainViewModel()
    {
        (ClickHelp, HelpSuccessRequest) = Button();
        (ClickInfo, InfoSuccessRequest) = Button();
    }

    public UiCommand ClickHelp { get; }
    public InteractionRequest HelpSuccessRequest { get; }

    /// <summary>The way to the ticket shop.</summary>
    public UiCommand ClickInfo { get; }
    public InteractionRequest InfoSuccessRequest { get; }
}

public sealed class SThemeCollectHelpViewModel : SThemeCollectViewModel;

public sealed class SThemeCollectGuideViewModel : SThemeCollectViewModel;

public sealed class SThemeCollectVisitInfoViewModel : SThemeCollectViewModel;

public sealed class SThemeCollectInfoViewModel : SThemeCollectViewModel
{
    public SThemeCollectInfoViewModel()
    {
        (ClickCardClose, CloseCardSuccessRequest) = Button();
        (ClickLeft, LeftSuccessRequest) = Button();
        (ClickRight, RightSuccessRequest) = Button();
    }

    public UiCommand ClickCardClose { get; }
    public InteractionRequest CloseCardSuccessRequest { get; }
    public UiCommand ClickLeft { get; }
    public InteractionRequest LeftSuccessRequest { get; }
    public UiCommand ClickRight { get; }
    public InteractionRequest RightSuccessRequest { get; }
}

public sealed class SThemeCollectOpenPacakgeViewModel : SThemeCollectViewModel
{
    public SThemeCollectOpenPacakgeViewModel() => (ClickStop, StopSuccessRequest) = Button();

    /// <summary>The player has seen enough of the animation.</summary>
    public UiCommand ClickStop { get; }
    public InteractionRequest StopSuccessRequest { get; }
}

public sealed class SThemeCollectShopViewModel : SThemeCollectViewModel
{
    public SThemeCollectShopViewModel() => (ClickAll, AllSuccessRequest) = Button();

    /// <summary>Swaps all doubles.</summary>
    public UiCommand ClickAll { get; }
    public InteractionRequest AllSuccessRequest { get; }
}
