namespace Tern.Pack;

/// <summary>What other kinds of content hold, asked by name.</summary>
public interface IContentNames
{
    bool HasPicture(string key);
    bool HasLevel(string number);

    /// <summary>How many levels of a kind there are.</summary>
    int CountLevels(string kind);
    bool HasText(string key);
}

/// <summary>Looks into the sources of pictures and texts, and into the levels that are packed already.</summary>
public sealed class ContentNames(PackContext context) : IContentNames
{
    private readonly HashSet<string> texts = TextSource.Keys(context);
    private readonly bool levelsArePacked = Directory.Exists(Path.Combine(context.Output, "levels"));

    /// <summary>The game asks for icons by their older names.</summary>
    public bool HasPicture(string key) => File.Exists(context.Source($"art/{key.Replace("ui/images/", "icons/")}.png"));

    public bool HasLevel(string number) => !levelsArePacked || File.Exists(Path.Combine(context.Output, "levels", number + ".dat"));

    public int CountLevels(string kind) => Directory.GetFiles(context.Source("levels"), $"{kind}-*.json").Length;

    public bool HasText(string key) => texts.Contains(key);
}
