using System.Diagnostics;
using Tern.Pack;
using Tern.Pack.Pictures;
using Tern.Pack.Ui;

// Packs the readable sources of "content" into the files that the game reads. Only what has changed is packed anew.
if (args is not [var content, var output, ..])
{
    Console.Error.WriteLine("usage: pack CONTENT OUTPUT");
    return 2;
}
IPackStep[] steps =
[
    .. AtlasFamily.Read(content).Select(static family => new AtlasStep(family)),
    new LayoutStep("Base"),
    new LayoutStep("Components"),
    new LayoutStep("HomeDecoration"),
    new LayoutStep("Screens"),
    new CopyStep("fonts"),
    new CopyStep("motion"),
    new CopyStep("sound"),
    new TextStep(),
    new LevelStep(),
    // The configuration names pictures, texts and levels: it comes after them.
    new ConfigStep(),
];

Directory.CreateDirectory(output);
// Several projects of one build may ask at the same time.
using var gate = Lock(Path.Combine(output, ".lock"));
var failed = false;
foreach (var step in steps)
{
    var stampFile = Path.Combine(output, ".stamps", step.Name.Replace('/', '-'));
    var stamp = Stamp.Of(content, step.Sources, step.Version);
    if (File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp) continue;
    var watch = Stopwatch.StartNew();
    var context = new PackContext(content, output);
    try
    {
        step.Run(context);
    }
    catch (Exception e) when (e is IOException or InvalidDataException or FormatException)
    {
        context.Error(step.Sources[0], 1, e.Message);
    }
    foreach (var error in context.Errors) Console.Error.WriteLine(error);
    if (context.Errors.Count > 0)
    {
        failed = true;
        continue;
    }
    Directory.CreateDirectory(Path.GetDirectoryName(stampFile)!);
    File.WriteAllText(stampFile, stamp);
    Console.WriteLine($"packed {step.Name} in {watch.Elapsed.TotalSeconds:0.0} s");
}
return failed ? 1 : 0;

static FileStream Lock(string path)
{
    for (var tries = 0; ; tries++)
    {
        try
        {
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException) when (tries < 3000)
        {
            Thread.Sleep(100);
        }
    }
}
