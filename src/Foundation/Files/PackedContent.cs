using System.Reflection;

namespace Quill.Common;

/// <summary>Finds the packed content: beside a published game, else where the build put it.</summary>
public static class PackedContent
{
    public static string Folder { get; } = Find();

    private static string Find()
    {
        var beside = Path.Combine(AppContext.BaseDirectory, "content");
        if (Directory.Exists(beside)) return beside;
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            foreach (var note in assembly.GetCustomAttributes<AssemblyMetadataAttribute>())
                if (note is { Key: "PackedContent", Value: { } folder } && Directory.Exists(folder)) return folder;
        return beside;
    }
}
