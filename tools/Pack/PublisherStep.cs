using System.Text.Json;
using System.Text.Json.Serialization;
using Quill.Common;
using tern.Game;

namespace Tern.Pack;

/// <summary>Ships the publisher's pages once each is one that the game would open.</summary>
public sealed class PublisherStep : IPackStep
{
    private static readonly JsonSerializerOptions Strict = new() { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    public string Name => "publisher";

    public IReadOnlyList<string> Sources => [SPublisher.FileName];

    public void Run(PackContext context)
    {
        var source = context.Source(SPublisher.FileName);
        var pages = JsonSerializer.Deserialize<SPublisher>(File.ReadAllBytes(source), Strict)!;
        foreach (var page in (string[])[pages.RatingPage, pages.UpdatePage])
            if (page.Length > 0 && SBrowser.Find(page) == null) throw new InvalidDataException($"\"{page}\" is no web page");
        File.Copy(source, context.Target(SPublisher.FileName), true);
    }
}
