namespace Tidecall.Game.Shell;

/// <summary>Where the content host is.</summary>
public sealed class AssetBundleConfig : Asset
{
    /// <summary>In <see cref="BucketUrl"/>, stands for the <c>file://</c> address of the content folder beside the program.</summary>
    public const string ContentFolder = "{content}";

    /// <summary>The configuration's record that names the host.</summary>
    public string ModelRemoteBundlePathId { get; init; } = "";

    /// <summary>The host when the configuration names none.</summary>
    public string BucketUrl { get; init; } = "";

    /// <summary>Uses <see cref="BucketUrl"/> whatever the configuration says.</summary>
    public bool AlwaysOverwrite { get; init; }

    public string ResolvedBucketUrl => BucketUrl.Replace(ContentFolder, FileUrl(Path.GetFullPath(Host.Current.Options.ContentFolder)));

    /// <summary>By hand, because <see cref="Uri"/> takes the "%20" in a folder's name for a space where a letter is beyond ASCII.</summary>
    private static string FileUrl(string path)
    {
        path = path.Replace(Path.DirectorySeparatorChar, '/').Replace("%", "%25").Replace("#", "%23").Replace("?", "%3F");
        return path.StartsWith("//", StringComparison.Ordinal) ? $"file:{path}" : $"file:///{path.TrimStart('/')}";
    }
}
