using System.Globalization;

namespace tern.Game;

/// <summary>Figures of the device and the running level, over everything, for testers.</summary>
internal sealed class STesterOverlay
{
    private const float Margin = 20;
    private const float LineHeight = 34;
    private const int LineLength = 90;

    private readonly SUITesterOverlay panel = SUITesterOverlay.CreateInstance()!;

    public STesterOverlay()
    {
        panel.m_level.Click += static () => SMainCtl.Inst.ShowDebugInfo = !SMainCtl.Inst.ShowDebugInfo;
        panel.m_device.Click += static () => SMainCtl.Inst.ShowDeviceInfo = !SMainCtl.Inst.ShowDeviceInfo;
        UiRoot.Current.AddOnTop(panel);
        Refresh();
    }

    public void Refresh()
    {
        var main = SMainCtl.Inst;
        panel.Visible = main.ShowInfo && STester.Inst.EnableTester;
        if (!panel.Visible) return;
        var level = main.ShowDebugInfo && SGame.Exist() && SGame.Inst.IsPrepared;
        var text = string.Join('\n', ((string?[])[main.ShowDeviceInfo ? DeviceInfo : null, level ? SGame.Inst.DebugInfo : null]).OfType<string>());
        panel.m_info.Text = text;
        panel.m_shade.Visible = text.Length > 0;
        panel.m_info.Height = LineHeight * text.Split('\n').Sum(static line => 1 + line.Length / LineLength);
        panel.m_shade.Height = panel.m_info.Height + Margin;
    }

    public void Dispose() => panel.Destroy();

    private static string DeviceInfo
    {
        get
        {
            var (player, levels) = (SPlayer.Inst, SLevelVersionPackage.Inst);
            return string.Format(CultureInfo.InvariantCulture,
                "FPS={0:F1},ID={1},G={2},C={3}\nVersion: {4}-{5}-{6}\nLevel: Lv={7}-{8},D={9},T={10}/{11},S={12}/[{13}],LLDT={14}({15}),UP={16}-{17}",
                SDevTool.Inst.Fps, player.AccountId, player.Group, SCommandService.Inst.CommandCount(),
                SGameConfig.Inst.Version.V, SDefaultLevelVersionPackage.Inst.Version.V, levels.Version.V,
                player.Lv, player.LoopLv, player.LevelAutoDifficulty, player.LevelDifficultyPlayTimes, player.LevelPlayTimes,
                player.LevelRecentScore, string.Join(',', player.LevelRecentScores), player.LevelLessDifficultTimes,
                SServerConfig.Inst.LevelLessDifficultOfflineDuration, levels.NewLevelCount, levels.UpdateLevelCount);
        }
    }
}
