namespace Tidecall.Game.Bundles;

/// <summary>Work in the data folder whose failure is a result. A path that leads out of the folder is such a failure.</summary>
internal static class Disk
{
    public static bool Try(Action<SafeFolder> work) => Read(files =>
    {
        work(files);
        return true;
    });

    public static T? Read<T>(Func<SafeFolder, T> read)
    {
        try
        {
            return read(DataFolder.Files);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return default;
        }
    }

    public static bool Exists(string path) => Read(files => files.FileExists(path));

    /// <summary>Files only: a name that stands for a folder must never take the folder with it.</summary>
    public static bool Delete(string path) => Try(files =>
    {
        if (files.FileExists(path))
            File.Delete(files.FullPath(path));
    });
}
