using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;

namespace Tern.Pack;

/// <summary>Tells whether something has changed: files by their names, sizes and times, messages by all that they say.</summary>
internal static class Stamp
{
    private const int VersionLength = 16;

    /// <summary>A version that nobody has to remember: whatever changes in the messages gives them another.</summary>
    public static string OfMessages(params IMessage[] messages) =>
        Convert.ToHexStringLower(SHA256.HashData([.. messages.SelectMany(static message => message.ToByteArray())]))[..VersionLength];

    public static string OfFile(string path) => $"{new FileInfo(path).Length}:{File.GetLastWriteTimeUtc(path).Ticks}";

    public static string Of(string root, IEnumerable<string> sources, string version)
    {
        var text = new StringBuilder(version);
        foreach (var source in sources)
        {
            var path = Path.Combine(root, source);
            IEnumerable<string> files = File.Exists(path) ? [path]
                : Directory.Exists(path) ? Directory.EnumerateFiles(path, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
                : [];
            foreach (var file in files) text.Append('\n').Append(Path.GetRelativePath(root, file)).Append(':').Append(OfFile(file));
        }
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }
}
