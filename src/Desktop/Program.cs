using Quill.Main;
using Tern.Engine;
using tern.Game;

var data = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Tern");
using var host = new SHost(new SHostSettings { Folders = new SFolders(PackedContent.Folder, data) });
host.MakeDefault();
EngineProviderInitializer.SetDefaultObservableSystem();
using var window = new EngineGame(host, SLauncherCtl.Open) { Trial = TrialRun.From(args) };
window.Run();
