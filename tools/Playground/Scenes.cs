/*
 * Holds the table of scenes from which the menu, the command line and the picture run all take
 * their rows. A row's Open fills the stage it is given; scenes that have nothing to await use the
 * second constructor, which wraps their action in a finished task. The order of the rows is that
 * of the menu. Names should be unique, since Find returns the first match and the pictures are
 * saved under them.
 */
using tern.Game.Test;

namespace Tern.Playground;

/// <param name="Name">Opens it from the command line.</param>
/// <param name="About">What it does.</param>
/// <param name="Open">Puts its scripts on the stage.</param>
internal sealed record SceneRow(string Name, string About, Func<Stage, Task> Open)
{
    /// <summary>
    /// Chosen for lambdas that return a script and not a task. The action has run to its end before
    /// the finished task is returned.
    /// </summary>
    public SceneRow(string name, string about, Action<Stage> open) : this(name, about, stage =>
    {
        open(stage);
        return Task.CompletedTask;
    })
    {
    }
}

/// <summary>All scenes. Who wants to try something adds a row.</summary>
internal static class Scenes
{
    /// <summary>
    /// BoardScene.Open returns a task, so its row takes the first constructor, and
    /// PlaygroundGame.Open awaits the deal.
    /// </summary>
    public static readonly SceneRow[] All =
    [
        new("board", "Robots, cart, cannon and stars of the board, with fixed timings", BoardScene.Open),
        new("curves", "A star flies along a quadratic curve, over and over", static stage => stage.Add(new CurveScene(stage))),
        new("gestures", "Taps, swipes and pairs of fingers; a swipe shows the next wall", static stage => stage.Add(new GestureScene(stage))),
        new("rewards", "Draws the cards of 10000 boxes of the album's shop", static stage => stage.Add(new SRandomTest())),
        new("packages", "Loads the packages of layouts anew and shows the pause", static stage => stage.Add(new UIPackageTest())),
        new("waiting", "Waits 5 seconds each time its object is switched on", OpenWaiting),
        new("binding", "A label bound to a count of items, and two commands", static stage => stage.Add(new BindTestView(stage))),
        new("camera", "Fits the sensor of the camera to a thing, however large or far", static stage => stage.Add(new CameraScene(stage))),
        new("commands", "The command service with its timers", static stage => stage.Add(new HttpTest())),
        new("texts", "A text in the player's language", static stage => stage.Add(new LocalizationTest())),
        new("messages", "Sends and hears messages of the game's bus", static stage => stage.Add(new MessengerTest())),
        new("words", "Masks and refuses bad words", static stage => stage.Add(new SIllegalWordDetectionTest())),
        new("sounds", "Music and effects", static stage => stage.Add(new SSoundTest(stage))),
        new("time", "The keys of days, weeks, months and years", static stage => stage.Add(new STimeTest())),
        new("windows", "A container of windows with the graphics settings in it", static stage => stage.Add(new SUITest())),
    ];

    /// <summary>
    /// Compares exactly, with upper and lower case, and gives null for an unknown name. The program
    /// checks for that before a window opens, and Start relies on it.
    /// </summary>
    public static SceneRow? Find(string name) => Array.Find(All, row => row.Name == name);

    /// <summary>
    /// The script sits on an object of its own, so switching that off leaves the stage and this
    /// button at work. The caption reads the object's state and not the last press, because the
    /// script also switches its object on by itself after its wait.
    /// </summary>
    private static void OpenWaiting(Stage stage)
    {
        var test = stage.Add(new AsyncTaskTest1());
        stage.AddButton(() => test.Object.ActiveSelf ? "Switch off" : "Switch on", () => test.Object.ActiveSelf = !test.Object.ActiveSelf);
    }
}
