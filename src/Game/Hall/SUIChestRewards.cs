using System.Numerics;

namespace tern.Game;

/// <summary>What comes out of a chest: laid out over it, it waits for the player, and then flies to where it belongs.</summary>
public partial class SUIChestRewards
{
    private const float LayOutSeconds = 0.5f;
    private const float ChestMouth = 1105;

    private SUIItemInfo[] cells = [];
    private SRewardPackage package = new([]);

    partial void OnBound() =>
        cells = [m_goItemInfo1, m_goItemInfo2, m_goItemInfo3, m_goItemInfo4, m_goItemInfo5, m_goItemInfo6, m_goItemInfo7, m_goItemInfo8];

    /// <summary>Back into the chest.</summary>
    /// <param name="aPackage">What comes out of it next.</param>
    public void Fill(SRewardPackage aPackage)
    {
        package = aPackage;
        foreach (var cell in cells) cell.Visible = false;
    }

    /// <param name="aPlaces">Where the middle of each reward stands, for so many as there are to see.</param>
    /// <param name="aSize">How large they are.</param>
    public Task LayOut(Func<int, Vector2[]> aPlaces, Func<int, float> aSize)
    {
        var shown = Math.Min(package.Rewards.Count, cells.Length);
        var places = aPlaces(shown);
        var flights = new List<Task>();
        for (var i = 0; i < shown; i++)
        {
            var cell = cells[i];
            cell.View.SetItemData(package.Rewards[i]);
            cell.SetPosition(-cell.Width / 2, ChestMouth);
            cell.Scale = Vector2.Zero;
            cell.Visible = true;
            flights.Add(Tweens.Move(cell, places[i] - cell.Size / 2, LayOutSeconds).Done);
            flights.Add(Tweens.Scale(cell, aSize(shown), LayOutSeconds).Done);
        }
        return Task.WhenAll(flights);
    }

    /// <summary>All of it goes where it belongs.</summary>
    /// <param name="aTimes">How often the package was paid.</param>
    public Task Fly(int aTimes = 1) => SViewCtl.Inst.GainPackage(package, [.. cells.Select(static cell => cell.View.Place)], aTimes);
}
