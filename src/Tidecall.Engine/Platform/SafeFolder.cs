using System.Text;

namespace Tidecall.Engine;

/// <summary>A folder that no path leads out of: one that would ends in an <see cref="IOException"/>. Any thread may use it.</summary>
public sealed class SafeFolder(string root)
{
    public string Root { get; } = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));

    public bool Contains(string path) => !path.Contains('\0') && IsInside(Path.GetFullPath(path, Root));

    /// <summary>The full form of a path that is relative to the folder, or full already.</summary>
    public string FullPath(string path) =>
        Contains(path) ? Path.GetFullPath(path, Root) : throw new IOException($"The path '{path}' leads out of its folder.");

    public bool FileExists(string path) => File.Exists(FullPath(path));

    public bool FolderExists(string path) => Directory.Exists(FullPath(path));

    public void CreateFolder(string path) => Directory.CreateDirectory(FullPath(path));

    public byte[] ReadBytes(string path) => File.ReadAllBytes(FullPath(path));

    public string ReadText(string path) => File.ReadAllText(FullPath(path));

    /// <summary>Writes beside the file and renames, so that a kill leaves the old content or the new, never half.</summary>
    public void WriteBytes(string path, ReadOnlySpan<byte> bytes)
    {
        var target = FullPath(path);
        var temporary = $"{target}.{Environment.CurrentManagedThreadId}.tmp";
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        try
        {
            File.WriteAllBytes(temporary, bytes);
            File.Move(temporary, target, overwrite: true);
        }
        finally
        {
            File.Delete(temporary);
        }
    }

    public void WriteText(string path, string text) => WriteBytes(path, Encoding.UTF8.GetBytes(text));

    public void MoveFile(string from, string to)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FullPath(to))!);
        File.Move(FullPath(from), FullPath(to), overwrite: true);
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

    private bool IsInside(string full) => full == Root || full.StartsWith(Root + Path.DirectorySeparatorChar, StringComparison.Ordinal);
}
