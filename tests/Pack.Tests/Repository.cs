using System.Reflection;

namespace Tern.Pack.Tests;

internal static class Repository
{
    /// <summary>The folder that holds "content" and "src".</summary>
    public static string Root { get; } = typeof(Repository).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(data => data.Key == "Root").Value!;
}
