namespace tern.Game;

/// <summary>
/// What lies over what on the board. Things of a lane add the number of the lane, so that those seen through the same
/// opening are drawn together.
/// </summary>
internal static class BoardRole
{
    public const int Wall = 0;
    public const int Shelf = 100;

    /// <summary>Boxes with a look of their own lie over the frames of plain ones.</summary>
    public const int SpecialShelf = 150;
    public const int Lane = 200;
    public const int LaneShelf = 300;
    public const int BackCard = 400;
    public const int Glass = 500;
    public const int Glow = 590;
    public const int FrontCard = 600;
    public const int Overlay = 700;
    public const int LaneEnd = 800;
    public const int Effect = 900;
    public const int Door = 950;

    // Over the interface of the level.
    public const int PieceBack = SceneLayer.AboveRole;
    public const int Carried = PieceBack + 100;
    public const int PieceFront = PieceBack + 200;
    public const int Hand = PieceBack + 300;
    public const int Clip = PieceBack + 400;
}
