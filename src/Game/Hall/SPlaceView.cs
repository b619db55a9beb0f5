namespace tern.Game;

/// <summary>The place where the hall stands: it lies behind the windows between two levels.</summary>
public sealed class SPlaceView : SScreen<SUIHallScene>;
