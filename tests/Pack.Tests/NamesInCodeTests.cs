using System.Text.RegularExpressions;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Pack.Tests;

/// <summary>Names that stand in the code must lead to content too: no player may see a raw key or a hole.</summary>
public sealed partial class NamesInCodeTests
{
    private static readonly ContentNames names = new(new PackContext(Path.Combine(Repository.Root, "content"), ""));

    [Fact]
    public void Every_text_that_the_code_asks_for_exists()
    {
        var asked =
            from file in Directory.EnumerateFiles(Path.Combine(Repository.Root, "src"), "*.cs", SearchOption.AllDirectories)
            where !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}")
            from Match match in TextKey().Matches(File.ReadAllText(file))
            where !names.HasText(match.Groups[1].Value)
            select $"{Path.GetFileName(file)}: {match.Groups[1].Value}";
        Assert.Empty(asked);
    }

    [Fact]
    public void Every_reward_has_its_picture()
    {
        using var host = new TestHost();
        SReward[] rewards =
        [
            new SRewardCoin(), new SRewardLife(), new SRewardStar(), new SRewardTicket(), new SRewardFurniturePoint(), new SRewardThemeCard(),
            new SRewardCollectEventItem(0), new SRewardCollectEventItem(1),
            .. new[] { "p1", "p2", "p3" }.Select(uid => new SRewardThemeCardPackage(uid)),
            .. Enum.GetValues<EItemId>().Where(id => id is >= EItemId.InitTimeAdd and <= EItemId.GameCardShuffle).Select(id => new SRewardItem(id)),
            .. new[] { EBuffId.LifeLimitless, EBuffId.InitTimeAddLimitless, EBuffId.InitCardRemoveLimitless, EBuffId.InitCardChangeLimitless, EBuffId.SettleX2, EBuffId.AdSettleX2 }.Select(id => new SRewardBuff(id)),
            .. new[] { EEventId.LocalPassMission, EEventId.OnlinePassEvent, EEventId.OnlineLevelRace, EEventId.OnlineLevelTime, EEventId.OnlineWinStreakRanking, EEventId.OnlineStarRanking }.Select(id => new SRewardEventScore(id)),
        ];
        Assert.All(rewards, reward => Assert.True(names.HasPicture(SRewardIcon.GetRewardIconPath(reward)), reward.ToString()));
        Assert.Equal("", SRewardIcon.GetRewardIconPath(new SRewardItem(EItemId.BoxKey)));
    }

    [GeneratedRegex("""Get(?:Formatted)?Text\("([^"]+)"[,)]""")]
    private static partial Regex TextKey();
}
