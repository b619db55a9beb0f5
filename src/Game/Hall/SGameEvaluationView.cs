namespace tern.Game;

/// <summary>Asks for a rating. Whoever likes the game is led to the page for it, if there is one; who has no time is asked again later.</summary>
public sealed class SGameEvaluationView : SScreen<SUIGameEvaluation>
{
    private const int Most = 5;
    private const int Liked = 4;

    private SUIGameEvaluationStar[] stars = [];

    public int Rating { get; private set; } = Most;

    private static SClientCfg Guides => SClientCfg.Inst;

    protected internal override void OnCreate()
    {
        stars = [UI.m_buttonStar1, UI.m_buttonStar2, UI.m_buttonStar3, UI.m_buttonStar4, UI.m_buttonStar5];
        for (var i = 0; i < Most; i++)
        {
            var star = i + 1;
            stars[i].Click += () => ChangeToggle(star);
        }
        var gate = new UiGate();
        UI.m_buttonSuemit.Command = new UiCommand(Suemit, gate) { MustBeRead = true };
        UI.m_buttonLater.Command = new UiCommand(OnLater, gate);
    }

    protected internal override void OnShow()
    {
        Show(Most);
        UI.m_show.Play().Forget();
    }

    /// <summary>A press on the last given star takes it back, on any other makes it the last. One star is the least.</summary>
    private void ChangeToggle(int star) => Show(Math.Max(star == Rating ? star - 1 : star, 1));

    private void Show(int rating)
    {
        Rating = rating;
        for (var i = 0; i < Most; i++) stars[i].m_state.Set(i < rating);
    }

    private void Suemit()
    {
        if (!STester.Inst.IsTester)
        {
            SFacebook.Inst.LogEvent("fb_mobile_rate", Rating, ("fb_content_type", ""), ("fb_content_id", ""), ("fb_max_rating_value", Most));
            SFirebase.Inst.LogEvent("srated", ("value", (long)Rating), ("max", Most));
        }
        Guides.SaveData(EGuideType.Evaluation);
        SCommandService.Inst.CmdSetEvaluate(Rating);
        Root.Hide();
        if (Rating >= Liked && SPublisher.Current.RatingPage.Length > 0) SViewCtl.Inst.ToEvaluate().Forget();
        else SAccountActions.Tell("gameevaluation.thanks");
    }

    private void OnLater()
    {
        Guides.SaveEvaluationLv(SPlayer.Inst.ShowLv);
        Root.Hide();
    }
}
