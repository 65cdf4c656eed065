using System.Reflection;

namespace Tidecall.Content;

/// <summary>Where the project file says that the sources lie; right also when a test calls a builder.</summary>
internal static class SourceFolders
{
    public static string Art => Find("ArtFolder");

    public static string Fonts => Find("FontFolder");

    private static string Find(string key) =>
        typeof(SourceFolders).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(entry => entry.Key == key).Value!;
}
