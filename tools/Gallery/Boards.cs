using System.Globalization;
using tern.Game;
using Tern.Driver;

namespace Tern.Gallery;

/// <summary>Draws the boards of levels: one as large as the window, or many side by side. After the last level of the way come those that go round.</summary>
internal static class Boards
{
    private const int Columns = 10;
    private const int Width = 270;
    private const int Height = 540;

    /// <param name="driver">Drives the game.</param>
    /// <param name="levels">A number, or the first and last with a "-" between.</param>
    /// <param name="folder">Where the picture goes.</param>
    public static void Draw(GameDriver driver, string levels, string folder)
    {
        var ends = levels.Split('-').Select(static number => int.Parse(number, CultureInfo.InvariantCulture)).ToArray();
        Live.OpenLevel(driver, ends[0]);
        var path = Path.Combine(folder, $"level-{levels}.png");
        if (ends.Length == 1)
        {
            driver.Save(path);
            return;
        }
        driver.Resize(Width, Height);
        // What the first levels explain and give would cover their boards.
        foreach (var guide in Enum.GetValues<EGuideType>()) SClientCfg.Inst.SaveData(guide);
        var shots = new List<byte[]>();
        for (var lv = ends[0]; lv <= ends[1]; lv++)
        {
            SViewCtl.Inst.CloseGame();
            SPlayer.Inst.SetLv(lv);
            SPlayer.Inst.SetLoopLv(lv - SGameConfig.Inst.GroupPackage.FindGroup(SPlayer.Inst.Group)!.MaxLevelId);
            Live.OpenNextLevel(driver);
            shots.Add(driver.Shoot());
        }
        ContactSheets.Save(path, shots, Columns, Width, Height);
    }
}
