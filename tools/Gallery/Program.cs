using Quill.Common;
using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;
using tern.Game;
using Tern.Gallery;

// Draws components of the interface to PNG files, each in every page of its controllers.
// usage: gallery [FOLDER [PART OF A NAME]]
//        gallery FOLDER motion/NAME...    draws the clips of these files of content/motion as strips
var folder = args.Length > 0 ? args[0] : "gallery";
var wanted = args.Length > 1 ? args[1] : "";
using var host = new SHost(new SHostSettings
{
    Folders = new SFolders(PackedContent.Folder, Directory.CreateTempSubdirectory("tern-gallery-").FullName),
});
GameDriver.Play(host, driver =>
{
    if (wanted.StartsWith("motion/", StringComparison.Ordinal))
    {
        foreach (var name in args.Skip(1)) Strips.Draw(driver, name["motion/".Length..], folder);
        return;
    }
    foreach (var package in (string[])["Base", "Components", "HomeDecoration"])
        UiPackages.Current.Add(package, File.ReadAllBytes(Path.Combine(PackedContent.Folder, "Vellum", $"{package}_vlm.bytes")));
    BaseBinder.BindAll();
    ComponentsBinder.BindAll();
    HomeDecorationBinder.BindAll();
    foreach (var name in UiPackages.Current.Names.Where(name => name.Contains(wanted, StringComparison.OrdinalIgnoreCase)).ToArray())
        Sheet.Draw(driver, name, folder);
}, height: 1080);
