using System.Text;

namespace Tidecall.Engine;

/// <summary>A folder that no path leads out of: one that would ends in an <see cref="IOException"/>. Any thread may use it.</summary>
public sealed class SafeFolder(string root)
{
    private const int LongestPause = 160;

    // Sharing and lock violations, and what a replacement makes of them; on other systems "try again".
    private static readonly int[] HeldByAnother = OperatingSystem.IsWindows() ? [32, 33, 1175, 1176, 1177] : [11, 35];

    public string Root { get; } = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));

    public bool Contains(string path) => !path.Contains('\0') && IsInside(Path.GetFullPath(path, Root));

    /// <summary>The full form of a path that is relative to the folder, or full already.</summary>
    public string FullPath(string path) =>
        Contains(path) ? Path.GetFullPath(path, Root) : throw new IOException($"The path '{path}' leads out of its folder.");

    public bool FileExists(string path) => File.Exists(FullPath(path));

    public bool FolderExists(string path) => Directory.Exists(FullPath(path));

    public void CreateFolder(string path) => Directory.CreateDirectory(FullPath(path));

    public byte[] ReadBytes(string path) => Patiently(() => File.ReadAllBytes(FullPath(path)));

    public string ReadText(string path) => Patiently(() => File.ReadAllText(FullPath(path)));

    /// <summary>Writes beside the file and renames, so that a kill leaves the old content or the new, never half.</summary>
    public void WriteBytes(string path, ReadOnlySpan<byte> bytes) => Write(path, bytes, isPrecious: false);

    public void WriteText(string path, string text) => WriteBytes(path, Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// For what can't be made again: even a power cut leaves the old content or the new, what it replaces stays at
    /// <see cref="PreviousOf"/>, and only the user can read it. Waits for the disk, which takes longer than a frame.
    /// </summary>
    public void Save(string path, ReadOnlySpan<byte> bytes) => Write(path, bytes, isPrecious: true);

    public static string PreviousOf(string path) => path + ".previous";

    public void MoveFile(string from, string to)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FullPath(to))!);
        Replace(FullPath(from), FullPath(to));
    }

    /// <summary>Deletes a file, or a folder with all in it; what is not there is no failure.</summary>
    public void Delete(string path)
    {
        if (FolderExists(path))
            Directory.Delete(FullPath(path), recursive: true);
        else if (FileExists(path))
            File.Delete(FullPath(path));
    }

    /// <summary>Paths relative to <see cref="Root"/>, with "/" between their parts.</summary>
    public List<string> ListFiles(string folder, bool recursive = false) => !FolderExists(folder) ? [] :
    [
        .. Directory.EnumerateFiles(FullPath(folder), "*", recursive ? SearchOption.AllDirectories : SearchOption.TopDirectoryOnly)
            .Select(file => Path.GetRelativePath(Root, file).Replace('\\', '/')),
    ];

    private static void Replace(string from, string to) => Patiently(() => File.Move(from, to, overwrite: true));

    private static void Patiently(Action work) => Patiently(() =>
    {
        work();
        return true;
    });

    /// <summary>A virus scanner or a backup may hold a file for a moment.</summary>
    private static T Patiently<T>(Func<T> work)
    {
        for (var pause = 10; ; pause *= 2)
        {
            try
            {
                return work();
            }
            catch (Exception failure) when (pause <= LongestPause && IsHeldByAnother(failure))
            {
#pragma warning disable RS0030 // A third of a second at most, and only where the alternative is a lost save.
                Thread.Sleep(pause);
#pragma warning restore RS0030
            }
        }
    }

    private static bool IsHeldByAnother(Exception failure) =>
        HeldByAnother.Contains(failure.HResult & 0xFFFF) || (failure is UnauthorizedAccessException && OperatingSystem.IsWindows());

    private void Write(string path, ReadOnlySpan<byte> bytes, bool isPrecious)
    {
        var target = FullPath(path);
        // What a kill leaves of a save is overwritten by the next one; other files may be written by several threads at once.
        var temporary = isPrecious ? target + ".tmp" : $"{target}.{Environment.CurrentManagedThreadId}.tmp";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (isPrecious && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        try
        {
            using (var file = new FileStream(temporary, options))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: isPrecious);
            }

            if (isPrecious && File.Exists(target))
                Patiently(() => File.Replace(temporary, target, PreviousOf(target), ignoreMetadataErrors: true));
            else
                Replace(temporary, target);
        }
        finally
        {
            File.Delete(temporary);
        }
    }

    private bool IsInside(string full) => full == Root || full.StartsWith(Root + Path.DirectorySeparatorChar, StringComparison.Ordinal);
}
