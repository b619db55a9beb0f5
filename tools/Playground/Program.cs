using Tern.Playground;

// Lists and runs the scenes in which developers try single pieces of the game.
// usage: playground [NAME]                      a window with the list, or at once with that scene
//        playground --pictures FOLDER [NAME]    runs each scene without a display and saves how it looks
const string Pictures = "--pictures";
var isUnseen = args is [Pictures, _, ..];
var wanted = args.ElementAtOrDefault(isUnseen ? 2 : 0);
if (wanted?.StartsWith('-') == true) wanted = null;
if (wanted != null && Scenes.Find(wanted) == null)
{
    Console.Error.WriteLine($"There is no scene \"{wanted}\". There are: {string.Join(", ", Scenes.All.Select(static row => row.Name))}");
    return 1;
}
if (isUnseen)
{
    foreach (var row in Scenes.All)
        if (wanted == null || row.Name == wanted) ScenePictures.Take(row, args[1]);
    return 0;
}
var data = Directory.CreateTempSubdirectory("tern-playground-").FullName;
using (var host = PlaygroundGame.NewHost(data))
{
    host.MakeDefault();
    using var window = new EngineGame(host, () => PlaygroundGame.Start(wanted).Forget()) { Trial = TrialRun.From(args) };
    if (EngineGame.IsUnseen) Console.Error.WriteLine($"There is no display. {Pictures} FOLDER needs none.");
    else window.Run();
}
Directory.Delete(data, true);
return 0;
