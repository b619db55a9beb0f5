using Quill.Common;
using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;
using tern.Game;
using Tern.Gallery;

// Draws the interface to contact sheets: every component in each of its pages and states, and every screen, also on
// displays of 9:16 and 9:21.
// usage: gallery [FOLDER [PART OF A NAME [LANGUAGE]]]
//        gallery FOLDER motion/NAME...    draws the clips of these files of content/motion as strips
// Without a language each text stands in the one in which it is longest.
const string Motion = "motion/";
var folder = args.Length > 0 ? args[0] : "gallery";
var wanted = args.Length > 1 ? args[1] : "";
if (wanted.StartsWith(Motion, StringComparison.Ordinal))
{
    foreach (var name in args.Skip(1)) Play(driver => Strips.Draw(driver, name[Motion.Length..], folder));
    return;
}
var texts = new LongestTexts(PackedContent.Folder, args.Length > 2 ? args[2] : null);
var sheets = new ContactSheets(folder);
Play(driver =>
{
    UiRoot.Current.Translate = texts.Find;
    foreach (var (group, shots) in Components.Shoot(driver, wanted)) sheets.Add(group, shots);
});
foreach (var (name, open) in Screens.All)
{
    if (!name.Contains(wanted, StringComparison.OrdinalIgnoreCase)) continue;
    Play(driver =>
    {
        UiRoot.Current.Translate = texts.Find;
        open(driver);
        driver.Pass(1);
        sheets.Add("Screens", [driver.Shoot()]);
        if (wanted.Length > 0) driver.Save(Path.Combine(folder, name + ".png"));
        // Wider and narrower displays show the same screen between bars.
        sheets.Add("Shapes", new[] { 16, 21 }.Select(high =>
        {
            driver.Resize(ContactSheets.High * 9 / high, ContactSheets.High);
            return driver.Shoot();
        }));
    });
}
sheets.Save();

static void Play(Action<GameDriver> play)
{
    var data = Directory.CreateTempSubdirectory("tern-gallery-").FullName;
    using var host = new SHost(new SHostSettings { Folders = new SFolders(PackedContent.Folder, data) });
    GameDriver.Play(host, driver =>
    {
        driver.Run(SUICtl.Inst.Init);
        play(driver);
    }, ContactSheets.High);
    Directory.Delete(data, true);
}
