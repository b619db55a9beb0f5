using Quill.UI.Binding;

namespace tern.Game;

/// <summary>The button of the intro.</summary>
public sealed class SHomeDecorationGuideViewModel : SAskingViewModel;

/// <summary>The buttons of the house.</summary>
public sealed class SHomeDecorationRoomsViewModel : SAskingViewModel
{
    public SHomeDecorationRoomsViewModel() => (ClickAdd, AddSuccessRequest) = Button();

    public UiCommand ClickAdd { get; }
    public InteractionRequest AddSuccessRequest { get; }
}

/// <summary>The buttons of a room.</summary>
public sealed class SHomeDecorationViewModel : SAskingViewModel
{
    public SHomeDecorationViewModel()
    {
        (ClickView, ViewSuccessRequest) = Button();
        (ClickGuide, GuideSuccessRequest) = Button();
        (ClickCloseBuyFurniture, CloseBuyFurnitureSuccessRequest) = Button();
    }

    public UiCommand ClickView { get; }
    public InteractionRequest ViewSuccessRequest { get; }

    /// <summary>Goes on with the story.</summary>
    public UiCommand ClickGuide { get; }
    public InteractionRequest GuideSuccessRequest { get; }

    /// <summary>Closes the pieces or the offer to clean.</summary>
    public UiCommand ClickCloseBuyFurniture { get; }
    public InteractionRequest CloseBuyFurnitureSuccessRequest { get; }
}
