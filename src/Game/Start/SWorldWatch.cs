namespace tern.Game;

/// <summary>Tells the player in one line why the shared world leaves them alone. The game goes on meanwhile.</summary>
public sealed class SWorldWatch
{
    private const int FailuresBeforeWords = 2;

    private string told = "";

    /// <summary>Once a second.</summary>
    public void Check()
    {
        var news = SMainCtl.Inst.LoginResult.IsStranger ? "tip.stranger"
            : !SPlayer.Inst.Connected && !SServer.Inst.SelectServer.IsInside && (!SNetwork.IsReachable || HarborService.Inst.FailedAttempts >= FailuresBeforeWords) ? "tip.worldaway"
            : "";
        if (news.Length == 0 || news == told) return;
        told = news;
        SAccountActions.Tell(news);
    }
}
