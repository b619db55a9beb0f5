using Quill.UI.Binding;
using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>The buttons of the intro. It outlives the window: what a press does is asked of the one that is there.</summary>
public sealed class SHomeDecorationGuideViewModel : SViewModelBase
{
    public SHomeDecorationGuideViewModel()
    {
        CloseSuccessRequest = new InteractionRequest(this);
        ClickClose = new UiCommand(() => CloseSuccessRequest.Raise());
    }

    public UiCommand ClickClose { get; }
    public InteractionRequest CloseSuccessRequest { get; }
}

/// <summary>The buttons of the house.</summary>
public sealed class SHomeDecorationRoomsViewModel : SViewModelBase
{
    public SHomeDecorationRoomsViewModel()
    {
        (AddSuccessRequest, CloseSuccessRequest) = (new InteractionRequest(this), new InteractionRequest(this));
        ClickAdd = new UiCommand(() => AddSuccessRequest.Raise());
        ClickClose = new UiCommand(() => CloseSuccessRequest.Raise());
    }

    public UiCommand ClickAdd { get; }
    public UiCommand ClickClose { get; }
    public InteractionRequest AddSuccessRequest { get; }
    public InteractionRequest CloseSuccessRequest { get; }
}

/// <summary>The buttons of a room.</summary>
public sealed class SHomeDecorationViewModel : SViewModelBase
{
    public SHomeDecorationViewModel()
    {
        (CloseSuccessRequest, ViewSuccessRequest) = (new InteractionRequest(this), new InteractionRequest(this));
        (GuideSuccessRequest, CloseBuyFurnitureSuccessRequest) = (new InteractionRequest(this), new InteractionRequest(this));
        ClickClose = new UiCommand(() => CloseSuccessRequest.Raise());
        ClickView = new UiCommand(() => ViewSuccessRequest.Raise());
        ClickGuide = new UiCommand(() => GuideSuccessRequest.Raise());
        ClickCloseBuyFurniture = new UiCommand(() => CloseBuyFurnitureSuccessRequest.Raise());
    }

    public UiCommand ClickClose { get; }
    public UiCommand ClickView { get; }

    /// <summary>Goes on with the story.</summary>
    public UiCommand ClickGuide { get; }

    /// <summary>Closes the pieces or the offer to clean.</summary>
    public UiCommand ClickCloseBuyFurniture { get; }
    public InteractionRequest CloseSuccessRequest { get; }
    public InteractionRequest ViewSuccessRequest { get; }
    public InteractionRequest GuideSuccessRequest { get; }
    public InteractionRequest CloseBuyFurnitureSuccessRequest { get; }
}
