/*
 * Holds the commands that the album's buttons are given and the requests that its windows answer.
 * The constructors written here take a command and its request together from Button(), so the two
 * belong to one press and must stay paired. A window puts the command on its button and binds a
 * handler to the request. The close pair is inherited, which is why a model without further
 * buttons has no body.
 */
using Quill.UI.Binding;

namespace tern.Game;

public sealed class SThemeCollectMainViewModel : SAskingViewModel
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

public sealed class SThemeCollectHelpViewModel : SAskingViewModel;

public sealed class SThemeCollectGuideViewModel : SAskingViewModel;

public sealed class SThemeCollectVisitInfoViewModel : SAskingViewModel;

/// <summary>
/// Closing a card has a pair of its own beside the inherited one for the window, so the two can be
/// answered differently.
/// </summary>
public sealed class SThemeCollectInfoViewModel : SAskingViewModel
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

public sealed class SThemeCollectOpenPacakgeViewModel : SAskingViewModel
{
    public SThemeCollectOpenPacakgeViewModel() => (ClickStop, StopSuccessRequest) = Button();

    /// <summary>The player has seen enough of the animation.</summary>
    public UiCommand ClickStop { get; }
    public InteractionRequest StopSuccessRequest { get; }
}

/// <summary>
/// The shop window turns ClickAll off through IsAllowed while there is no card to convert, and
/// answers the request in OnAllSuccess.
/// </summary>
public sealed class SThemeCollectShopViewModel : SAskingViewModel
{
    public SThemeCollectShopViewModel() => (ClickAll, AllSuccessRequest) = Button();

    /// <summary>Swaps all doubles.</summary>
    public UiCommand ClickAll { get; }
    public InteractionRequest AllSuccessRequest { get; }
}
