using System.Globalization;

namespace tern.Game;

/// <summary>The languages to choose from. Closing it leads back to the settings.</summary>
public sealed class SLanguageWindow : SDialog<SLanguageWindow, SUILanguage>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_buttonClose.Command = new UiCommand(OnClosed);
        UI.m_goContent.ItemRenderer = Render;
    }

    protected override void OnBeforeShow() => UI.m_goContent.ItemCount = SLocalization.EnableLanguages.Count;

    private static void Render(int index, UiNode cell)
    {
        var (row, language) = ((SUILanguageItem)cell, SLocalization.EnableLanguages[index]);
        var isNow = language == SLocalization.Inst.Language;
        row.Text = NameOf(CultureInfo.GetCultureInfo(language));
        row.m_now.Set(isNow);
        row.Command = new UiCommand(() => OnSelectLanguage(language, isNow));
    }

    /// <summary>As those call it who speak it.</summary>
    private static string NameOf(CultureInfo language) => language.TextInfo.ToTitleCase(language.NativeName);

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
