namespace tern.Game;

/// <summary>How the game is drawn, and what testers want of it instead. The choice holds for this server until it is reset.</summary>
public sealed class SGraphicsSettingWindow : SDialog<SGraphicsSettingWindow, SUIGraphicsSettings>
{
    private Setting[] settings = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        var now = SPerformanceManager.Inst;
        settings =
        [
            new("qualityLevel", () => now.QualityLevel,
                (UI.m_tgeQualityLevelLow, 0), (UI.m_tgeQualityLevelMedium, 1), (UI.m_tgeQualityLevelHigh, 2)),
            new("antiAliasing", () => now.AntiAliasing,
                (UI.m_tgeAntialiasingDisable, 1), (UI.m_tgeAntialiasingX2, 2), (UI.m_tgeAntialiasingX4, 4), (UI.m_tgeAntialiasingX8, 8)),
            new("antialiasingMode", () => now.AntialiasingMode,
                (UI.m_tgeAntialiasingModeNone, 0), (UI.m_tgeAntialiasingModeFXAA, 1), (UI.m_tgeAntialiasingModeSMAA, 2), (UI.m_tgeAntialiasingModeTAA, 3)),
            new("antialiasingQuality", () => now.AntialiasingQuality,
                (UI.m_tgeAntialiasingQualityLow, 0), (UI.m_tgeAntialiasingQualityMedium, 1), (UI.m_tgeAntialiasingQualityHigh, 2)),
            new("lightShadow", () => now.LightShadow,
                (UI.m_tgeShodowTypeNone, 0), (UI.m_tgeShodowTypeHard, 1), (UI.m_tgeShodowTypeSoft, 2)),
        ];
        UI.m_btnReset.Command = new UiCommand(Reset);
        UI.m_btnSave.Command = new UiCommand(Save);
        UI.m_btnCancel.Click += () => Hide();
    }

    protected override void OnBeforeShow() => ShowPresent();

    private void ShowPresent()
    {
        foreach (var setting in settings) setting.Show();
        UI.m_tgeShodow.Selected = SPerformanceManager.Inst.EnableMainLightShadow;
        UI.m_tgeSRPBatcher.Selected = SPerformanceManager.Inst.UseSRPBatcher;
    }

    private void Save()
    {
        var stored = SDefine.GraphiceSettingPreferences;
        foreach (var setting in settings) stored.SetInt(setting.Key, setting.Picked);
        stored.SetBool("enableMainLightShadow", UI.m_tgeShodow.Selected);
        stored.SetBool("useSRPBatcher", UI.m_tgeSRPBatcher.Selected);
        stored.Save();
        SPerformanceManager.Inst.UpdateSettings();
        Hide();
    }

    private void Reset()
    {
        SDefine.GraphiceSettingPreferences.Delete();
        SPerformanceManager.Inst.UpdateSettings();
        ShowPresent();
    }

    /// <summary>A setting of which one value holds. A value that no button stands for is kept as it is.</summary>
    private sealed class Setting
    {
        private readonly Func<int> present;
        private readonly (UiButton Button, int Value)[] choices;

        public Setting(string aKey, Func<int> aPresent, params (UiButton Button, int Value)[] aChoices)
        {
            (Key, present, choices) = (aKey, aPresent, aChoices);
            var group = new UiButtonGroup();
            foreach (var (button, _) in aChoices) button.Group = group;
        }

        public string Key { get; }

        public int Picked => choices.Where(static choice => choice.Button.Selected).Select(static choice => choice.Value).FirstOrDefault(present());

        public void Show()
        {
            foreach (var (button, value) in choices) button.Selected = value == present();
        }
    }
}
