namespace Tidecall.Desktop;

/// <summary>Keeps a second copy of the game away from the saved game, where the two would overwrite each other's progress.</summary>
public static class DataFolderClaim
{
    private const string FileName = "running.lock";
    private const int HeldOnLinux = 11, HeldOnMac = 35, HeldOnWindows = unchecked((int)0x80070020);
    private const UnixFileMode OnlyForUser = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    /// <summary>Holds until it is disposed or the process ends, however it ends.</summary>
    /// <param name="isDefault">Then other users are kept out even if it was there. One that the player names may serve them too.</param>
    public static IDisposable Take(string folder, bool isDefault = false)
    {
        var path = Path.Combine(folder, FileName);
        var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.None };
        try
        {
            if (OperatingSystem.IsWindows())
            {
                Directory.CreateDirectory(folder);
            }
            else
            {
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
                Directory.CreateDirectory(folder, OnlyForUser);
                if (isDefault)
                    File.SetUnixFileMode(folder, OnlyForUser);
            }

            CheckSavedGame(new SafeFolder(folder));
            return new FileStream(path, options);
        }
        catch (IOException failure) when (failure.HResult is HeldOnLinux or HeldOnMac or HeldOnWindows)
        {
            throw new StartFailure("Tidecall is already running; close its other window first.");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            throw new StartFailure($"The game cannot be saved in '{folder}': {failure.Message}");
        }
    }

    /// <summary>A game that went on without these would soon replace them.</summary>
    private static void CheckSavedGame(SafeFolder files)
    {
        foreach (var name in new[] { Preferences.FileName, Secrets.KeyFile })
        {
            try
            {
                if (files.FileExists(name))
                    files.ReadBytes(name);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                throw new StartFailure($"The saved game can't be read: {failure.Message}");
            }
        }
    }
}
