namespace tern.Game;

/// <summary>The small offers that a screen can show among its own things; there are none without a shop.</summary>
public interface IGiftShop
{
    /// <summary>The pack that ends the ads, while the player can buy it.</summary>
    UiComponent? NoAdPack() => null;

    UiComponent? BeginnerBundle() => null;
}
