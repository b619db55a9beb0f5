using System.Numerics;

namespace tern.Game;

/// <summary>Lets what was won fly into the hall: coins to their counter, the rest to the shop, where it is put away.</summary>
internal sealed class SHallGains(SHallView aHall) : IGainItemManage
{
    private const int MostCoins = 8;
    private const int Stagger = 60;
    private const int Scatter = 90;
    private const float PopSeconds = 0.12f;

    public Task addHallGainRewards(IReadOnlyList<SReward> aRewards, Vector2 aBegin) =>
        Task.WhenAll(aRewards.Select(reward => addItemEffect(reward, aBegin, true)));

    public async Task addItemEffect(SReward aReward, Vector2 aBegin, bool aIsScale)
    {
        await Fly(SViewCtl.GetImagePath(aReward), aReward.IsCoin ? Math.Min(aReward.Amount, MostCoins) : 1, aBegin, aIsScale, PlaceOf(aReward));
        PlayChangeCountEffect(aReward, aIsScale);
    }

    public Task addGainItemByPath(string aImagePath, int aCount, Vector2 aBegin) => Fly(aImagePath, aCount, aBegin, true, aHall.ShopPoint);

    public void PlayChangeCountEffect(SReward aReward, bool aIsScale)
    {
        if (aReward.IsCoin) aHall.CountCoins();
    }

    public void InitPos()
    {
        // Places are looked up when something flies to them.
    }

    private Vector2 PlaceOf(SReward reward) => reward.IsCoin ? aHall.CoinPoint : reward.IsLife ? aHall.LifePoint : aHall.ShopPoint;

    private static async Task Fly(string picture, int count, Vector2 from, bool scales, Vector2 to)
    {
        var flights = new List<Task>();
        for (var i = 0; i < count; i++)
        {
            // They start side by side and arrive one after the other.
            var angle = i * MathF.Tau / count;
            var start = count == 1 ? from : from + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * Scatter;
            flights.Add(SViewCtl.Fly(picture, start, scales, to));
            await STask.Delay(Stagger);
        }
        await Task.WhenAll(flights);
        SEffSound.Inst.Play(EEffSoundId.BtnConfirm);
    }

    /// <summary>A counter that has received something.</summary>
    public static async Task Pop(UiNode counter)
    {
        await Tweens.Scale(counter, 1.12f, PopSeconds, Ease.OutQuad);
        await Tweens.Scale(counter, 1, PopSeconds, Ease.InQuad);
    }
}
