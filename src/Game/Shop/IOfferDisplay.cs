namespace tern.Game;

/// <summary>
/// A screen or window that sells something, or shows what only its buyers have. While it is open it is told whenever that has
/// changed, however it came about: see <see cref="SOwned"/>.
/// </summary>
internal interface IOfferDisplay
{
    void RefreshOffers();
}
