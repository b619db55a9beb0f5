namespace Tern.Playground;

/// <summary>Draws what lies in the boxes of the album's shop. Its log is the result.</summary>
internal sealed class SRandomTest : SceneComponent
{
    private const int Boxes = 10000;
    private const int BoxesPerFrame = 100;

    /// <summary>The second box of the shop.</summary>
    private const int Index = 1;

    private static readonly ILog logger = LogManager.GetLogger(typeof(SRandomTest));

    protected override void OnStart() => Run().Forget();

    private async Task Run()
    {
        await SGameConfig.Inst.Load();
        for (var i = 0; i < Boxes; i++)
        {
            var package = new SThemeCollectBox(Index, SGameConfig.Inst.ThemeCollectConfig.SortBoxs[Index]).RewardPackage;
            logger.DebugFormat("{0} => {1}", i, package.Salt);
            package.Unpack();
            foreach (var reward in package.TotalRewards)
                if (Tell(i, reward) is { } line) logger.Debug(line);
            // The window stays alive meanwhile, and closing the scene ends the draw.
            if ((i + 1) % BoxesPerFrame == 0) await this.DelayFrame(1);
        }
    }

    private static string? Tell(int box, SReward reward)
    {
        var id = reward switch
        {
            SRewardCoin or SRewardLife => "",
            SRewardItem item => $" ID={item.ItemId},",
            SRewardBuff buff => $" ID={buff.BuffId},",
            SRewardThemeCard card => $" ID={card.Uid},",
            _ => null,
        };
        return id == null ? null : $"{box}: {reward.GetType().Name},{id} Amount={reward.Amount}";
    }
}
