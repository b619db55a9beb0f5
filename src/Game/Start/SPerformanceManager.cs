namespace tern.Game;

public enum PerformanceLevel
{
    Low = 0,
    Medium = 1,
    High = 2,
}

/// <summary>
/// Chooses how the game is drawn: by what the device can do, or as the player has set it. Frame rate and anti-aliasing take effect;
/// the other settings are kept for what has no counterpart on a flat screen.
/// </summary>
public sealed class SPerformanceManager : SSingleton<SPerformanceManager>
{
    private const string FrequencyFile = "/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq";

    private static readonly Choice[] levels =
    [
        new(0, 1, 0, 0, 1, 30), new(1, 1, 1, 1, 1, 60), new(2, 2, 2, 2, 2, 60),
    ];

    private Choice now = levels[(int)PerformanceLevel.Medium];

    // Megabytes and megahertz; 0 where the device does not tell.
    public int MemorySize => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
    public int GraphicsMemorySize => 0;
    public int ProcessorCount => Environment.ProcessorCount;
    public int ProcessorFrequency { get; } = ReadFrequency();

    public int QualityLevel => now.Quality;

    /// <summary>Samples of each point.</summary>
    public int AntiAliasing => now.Samples;
    public int AntialiasingMode => now.Mode;
    public int AntialiasingQuality => now.ModeQuality;
    public bool EnableMainLightShadow { get; private set; } = true;
    public bool UseSRPBatcher { get; private set; } = true;
    public int LightShadow => now.Shadow;

    public static PerformanceLevel Judge(int aMemory, int aGraphics, int aFrequency) =>
        aMemory == 0 || aFrequency == 0 ? PerformanceLevel.Medium
        : aMemory <= 2048 || aGraphics is > 0 and <= 2048 || aFrequency <= 2000 ? PerformanceLevel.Low
        : aMemory <= 8192 || aGraphics is > 0 and <= 4096 || aFrequency <= 8000 ? PerformanceLevel.Medium
        : PerformanceLevel.High;

    public PerformanceLevel DeterminePerformanceLevel() => Judge(MemorySize, GraphicsMemorySize, ProcessorFrequency);

    /// <summary>Looks at the device and at the player's settings anew.</summary>
    public void UpdateSettings()
    {
        var level = DeterminePerformanceLevel();
        var (stored, standard) = (SDefine.GraphiceSettingPreferences, levels[(int)level]);
        now = new Choice(Of("qualityLevel", standard.Quality), Of("antiAliasing", standard.Samples), Of("antialiasingMode", standard.Mode),
            Of("antialiasingQuality", standard.ModeQuality), Of("lightShadow", standard.Shadow), standard.Frames);
        EnableMainLightShadow = stored.GetBool("enableMainLightShadow", true);
        UseSRPBatcher = stored.GetBool("useSRPBatcher", true);
        (SApplication.Current.FrameRate, SApplication.Current.Samples) = (now.Frames, now.Samples);
        logger.DebugFormat("Auto Graphics Settings: PerformanceLevel: {0}, Quality Level: {1}, AntiAliasing: {2}, Memory: {3}MB, GraphicsMemory: {4}MB, ProcessorCount: {5}, ProcessorFrequency: {6}MHz",
            level, now.Quality, now.Samples, MemorySize, GraphicsMemorySize, ProcessorCount, ProcessorFrequency);

        int Of(string key, int otherwise)
        {
            if (!stored.ContainsKey(key)) return otherwise;
            var value = stored.GetInt(key, otherwise);
            logger.DebugFormat("Load {0} From Preferences: {1}", key, value);
            return value;
        }
    }

    private static int ReadFrequency()
    {
        try
        {
            // In kilohertz, where the system tells it.
            return File.Exists(FrequencyFile) && int.TryParse(File.ReadAllText(FrequencyFile), out var rate) ? rate / 1000 : 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return 0;
        }
    }

    private sealed record Choice(int Quality, int Samples, int Mode, int ModeQuality, int Shadow, int Frames);
}
