using System.Numerics;

namespace tern.Game;

// What other screens ask of the album.
public sealed partial class SClientCfg
{
    /// <summary>
    /// Lets the player open the card packs of a package that has been claimed. Ends when the last one is collected, at once
    /// when there is none, and also when the window has to go before.
    /// </summary>
    /// <param name="aRewardPackage">What has been claimed.</param>
    /// <param name="aIsGainNormalReward">The other rewards of the package fly to the hall's counters then; else the caller shows them.</param>
    /// <param name="aBegin">Where they fly from; the middle of the screen when nobody says.</param>
    public async Task GainThemeCollectPacakge(SRewardPackage aRewardPackage, bool aIsGainNormalReward, Vector2? aBegin = null)
    {
        if (aRewardPackage.CardRewards.Count > 0)
        {
            var window = SThemeCollectOpenPacakgeWindow.Inst;
            await STask.While(window.PlayThemeReward(aRewardPackage.CardPackageRewards));
            // A restart has taken the hall away, too.
            if (window.Dismissed) return;
        }
        if (aIsGainNormalReward) SViewCtl.Inst.addHallGainRewards(aRewardPackage.NormalRewards, aBegin ?? new Vector2(VirtualScreen.Width, VirtualScreen.Height) / 2);
    }

    /// <summary>Shows another player's album, or says that it cannot be reached.</summary>
    public async Task ShowOtherPlayerThemeCollect(long aPlayerAccountId)
    {
        var flow = SViewCtl.Inst;
        if (await flow.Send(SCommandService.Inst.CmdThemeCollectVisit(aPlayerAccountId)) is { } visit) await SThemeCollectVisitInfoWindow.Open(visit);
        else flow.addTip(SLocalization.Inst.GetText("connectedtip.info"));
    }
}
