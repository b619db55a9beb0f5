namespace tern.Game;

/// <summary>
/// The pages that whoever publishes the game names in "publisher.json". Where one is empty, nothing leads there.
/// </summary>
public sealed class SPublisher
{
    public const string FileName = "publisher.json";

    private static readonly SPerHost<SPublisher> Hosts = new(static _ => SPkgStorage.Inst.LoadJson<SPublisher>(FileName) ?? new());

    public static SPublisher Current => Hosts.Current;

    /// <summary>Where players rate the game.</summary>
    public string RatingPage { get; set; } = "";

    /// <summary>Where they get its newest version.</summary>
    public string UpdatePage { get; set; } = "";
}
