using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.Logging;
using Tern.GameServer;
using Tern.Service;

// A world that several games share:
//   dotnet run --project src/Service -- [folder of the world]
// A game comes here when its "servers.json" names this address and secret.
var folder = args.Length > 0 ? args[0]
    : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "TernWorld");
var settings = ServiceSettings.Load(folder);
using var server = new WorldServer(new WorldSettings
{
    Folders = new SFolders(PackedContent.Folder, folder),
    AppSecret = settings.AppSecret,
    Support = new SupportSettings(settings.FeedbackAppId, settings.FeedbackAppSecret, settings.FeedbackPrefix),
    Testers = settings.Testers,
    AcceptsSimulatedReceipts = settings.AcceptSimulatedReceipts,
    Log = SHostLog.Console,
});
var builder = WebApplication.CreateSlimBuilder();
builder.WebHost.UseUrls(settings.Address).ConfigureKestrel(static options => options.Limits.MaxRequestBodySize = ServiceSettings.LargestRequest);
builder.Logging.SetMinimumLevel(LogLevel.Warning);
var service = builder.Build();
service.MapPost("/{**path}", async context =>
{
    using var body = new MemoryStream();
    await context.Request.Body.CopyToAsync(body, context.RequestAborted);
    var request = context.Request;
    var reply = await server.Answer(request.Path, request.QueryString.Value ?? "", body.ToArray());
    context.Response.StatusCode = reply.Status;
    context.Response.ContentLength = reply.Body.Length;
    await context.Response.Body.WriteAsync(reply.Body, context.RequestAborted);
});
Console.WriteLine($"Tern's world in {folder} answers at {settings.Address}; its secret stands in {ServiceSettings.FileName}.");
Console.WriteLine(settings.AcceptSimulatedReceipts
    ? $"Its store is simulated: nobody pays, and whoever makes a receipt has every pack for nothing. \"{nameof(settings.AcceptSimulatedReceipts)}\": false refuses them."
    : "Its store is simulated, and its receipts are refused: nothing is sold for money.");
service.Run();
