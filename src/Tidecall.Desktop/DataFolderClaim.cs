namespace Tidecall.Desktop;

/// <summary>Keeps a second copy of the game away from the saved game, where the two would overwrite each other's progress.</summary>
public static class DataFolderClaim
{
    private const string FileName = "running.lock";

    /// <summary>Holds until it is disposed or the process ends, however it ends.</summary>
    public static IDisposable Take(string folder)
    {
        var path = Path.Combine(folder, FileName);
        try
        {
            Directory.CreateDirectory(folder);
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException) when (File.Exists(path))
        {
            throw new StartFailure("Tidecall is already running; close its other window first.");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            throw new StartFailure($"The game cannot be saved in '{folder}': {failure.Message}");
        }
    }
}
