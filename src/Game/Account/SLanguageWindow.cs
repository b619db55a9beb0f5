namespace tern.Game;

/// <summary>The languages to choose from. Closing it leads back to the settings.</summary>
public sealed class SLanguageWindow : SDialog<SLanguageWindow, SUILanguage>
{
    /// <summary>As those call it who speak it.</summary>
    private static readonly Dictionary<string, string> languageConf = new()
    {
        ["en"] = "English",
        ["it"] = "Italiano",
        ["ru"] = "Русский",
        ["es"] = "Español",
        ["de"] = "Deutsch",
        ["fr"] = "Français",
        ["zh-TW"] = "繁體中文",
        ["ar"] = "العربية",
    };

    // Rows that have room as the layout stands, and in a window that has grown to the end of the screen.
    private const int Rows = 5, MostRows = 8;

    protected override void OnCreate()
    {
        base.OnCreate();
        Grow(Math.Clamp(SLocalization.EnableLanguages.Count, Rows, MostRows));
        UI.m_buttonClose.Command = new UiCommand(OnClosed);
        UI.m_goContent.ItemRenderer = Render;
    }

    protected override void OnBeforeShow() => UI.m_goContent.ItemCount = SLocalization.EnableLanguages.Count;

    /// <summary>Nobody would look for their language below the last row.</summary>
    private void Grow(int rows)
    {
        var (board, list) = (UI.m_board, UI.m_goContent);
        var more = (rows - Rows) * list.Height / Rows;
        board.SetSize(board.Width, board.Height + more);
        list.SetSize(list.Width, list.Height + more);
    }

    private static void Render(int index, UiNode cell)
    {
        var (row, language) = ((SUILanguageItem)cell, SLocalization.EnableLanguages[index]);
        var isNow = language == SLocalization.Inst.Language;
        row.Text = languageConf[language];
        row.m_now.Set(isNow);
        row.Command = new UiCommand(() => OnSelectLanguage(language, isNow));
    }

    private static async Task OnSelectLanguage(string language, bool isNow)
    {
        if (isNow) return;
        SClientCfg.Inst.selectLanguageKey = language;
        await SLanguageConfirmWindow.Open();
    }

    private void OnClosed()
    {
        Hide();
        SViewCtl.Inst.uiSetting.Show();
    }
}
