namespace tern.Game;

/// <summary>
/// How the game looks after what it knows, and its terms. They come with the game, so that everybody can read them: without a
/// network, without a browser and before the first start.
/// </summary>
public sealed class SPolicyWindow : SDialog<SPolicyWindow, SUIPolicy>
{
    /// <summary>The page in view, by its name in the layout.</summary>
    public string Page => UI.m_about.SelectedPage;

    public static Task OpenPrivacy() => Open(SUIPolicy.about_privacy);

    public static Task OpenAgreement() => Open(SUIPolicy.about_agreement);

    protected override void OnCreate()
    {
        base.OnCreate();
        // The start screen leads here, too.
        LieOnTop();
        UI.m_buttonClose.Command = new UiCommand(Hide);
        UI.m_folder.Text = SHost.Current.Folders.Data;
    }

    private static Task Open(string aPage)
    {
        Inst.UI.m_about.SelectedPage = aPage;
        return Open();
    }
}
