namespace tern.Game;

/// <summary>One request for an ad, and what the server, the log and the partners are told of it.</summary>
/// <param name="aType">"Rewarded", "Interstitial" or "Banner".</param>
/// <param name="aPlace">Where the ad comes up.</param>
internal sealed class AdRequest(string aType, string aPlace)
{
    public string Type => aType;

    public string Place => aPlace;

    /// <summary>Ties the reports of this request together.</summary>
    public string Guid { get; init; } = SUtil.GUID();

    /// <summary>The rewarded request that it stands in for; none for a rewarded one itself.</summary>
    public string? FillGuid { get; init; }

    /// <summary>Of one paid impression, for a banner that has several.</summary>
    public string? Suid { get; init; }

    private static SCommandService Commands => SCommandService.Inst;

    public void Begin()
    {
        Commands.CmdAdReq(Guid, aType, aPlace);
        Log("adReq");
    }

    /// <summary>The ad was shown, and paid.</summary>
    public void Done(string aNetwork, double aRevenue, string aPrecision)
    {
        Commands.CmdSaveAdRevenue(aType, aPlace, aNetwork, aRevenue, Guid);
        Report(aNetwork, aRevenue, aPrecision);
    }

    /// <summary>As <see cref="Done"/>, for what does not count among the player's ads.</summary>
    public void Report(string aNetwork, double aRevenue, string aPrecision)
    {
        SFacebook.Inst.LogAdEvent("fb_mobile_spent_credits", (float)aRevenue,
            [("fb_content_type", aType), ("fb_content_id", aPlace), ("sum", SPlayer.Inst.AdRevenue)]);
        Commands.CmdAdDone(Guid, aType, aPlace, aNetwork, aRevenue);
        Log("adDone", ("network", aNetwork), ("revenue", aRevenue), ("revenuePrecision", aPrecision));
    }

    public void Log(string aEvent, params (string Key, object Value)[] aFacts)
    {
        var log = SLogService.CreateLog(aEvent).AddParameter("adPlace", aPlace).AddParameter("adType", aType);
        if (Suid != null) log.AddParameter("suid", Suid);
        log.AddParameter("guid", Guid);
        if (FillGuid != null) log.AddParameter("fillGuid", FillGuid);
        foreach (var (key, value) in aFacts) log.AddParameter(key, value);
        log.AddPlayerInfo(SPlayer.Inst).Commit();
    }
}
