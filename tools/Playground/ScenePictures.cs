/*
 * Runs one scene in a host of its own on a temporary folder and saves a single picture, named
 * after the scene. Take prepares the game, lets Run open the scene and press its buttons, and then
 * cleans up. Time passes only through the frames that Pass and the driver step. Run expects
 * Prepare to have been run on the same driver.
 */
using Tern.Driver;

namespace Tern.Playground;

/// <summary>Runs a scene without a display: presses each of its buttons once and saves how it looks then.</summary>
internal static class ScenePictures
{
    private const double Seconds = 2;
    private const double Pause = 0.4;

    public static void Take(SceneRow row, string folder)
    {
        var data = Directory.CreateTempSubdirectory("tern-playground-").FullName;
        using (var host = PlaygroundGame.NewHost(data))
        {
            GameDriver.Play(host, driver =>
            {
                driver.Run(PlaygroundGame.Prepare);
                Run(driver, row);
                driver.Save(Path.Combine(folder, row.Name + ".png"));
                SSingletonManager.DisposeAll();
            });
        }
        // Comes after the using block, so the host is disposed before its folder goes.
        Directory.Delete(data, true);
    }

    public static Stage Run(GameDriver driver, SceneRow row)
    {
        Stage stage = null!;
        driver.Run(async () => stage = await PlaygroundGame.Open(row));
        Pass(driver, Seconds);
        // Goes through a copy, because a press may add buttons to the stage. Those are not
        // pressed, but the last wait includes them.
        foreach (var button in stage.Buttons.ToArray())
        {
            // A button can be busy through another one: those of the gestures scene share a gate,
            // so each has to wait for the gesture before it.
            driver.WaitFor(() => !button.IsBusy, button.Text);
            button.FireClick();
            Pass(driver, Pause);
        }
        driver.WaitFor(() => stage.Buttons.All(static button => !button.IsBusy), "the end of what the buttons do");
        return stage;
    }

    /// <summary>No faster than a disk answers: scripts read files.</summary>
    private static void Pass(GameDriver driver, double seconds)
    {
        for (var left = seconds; left > 0; left -= GameDriver.FrameTime)
        {
            driver.Host.Loop.Frame(GameDriver.FrameTime);
            Thread.Sleep(1);
        }
    }
}
