namespace tern.Game;

public partial class SUIProgressBlue
{
    /// <summary>The pointer stands where the fill ends.</summary>
    public override void Refresh()
    {
        base.Refresh();
        if (Find("goDay") is { } pointer) pointer.X = Width * Part - pointer.Width / 2;
    }
}
