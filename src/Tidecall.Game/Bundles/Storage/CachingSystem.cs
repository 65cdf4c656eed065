using System.Globalization;

namespace Tidecall.Game.Bundles;

/// <summary>
/// The record beside each downloaded bundle: its hash, then the local time in seconds since 1970. A bundle without a record
/// is not in the cache. Paths are those of the bundles in the data folder, and a failing disk gives false or null.
/// </summary>
public static class CachingSystem
{
    public const string CacheFileExtension = ".cache";

    /// <summary>Turns the side file that came with a bundle into its record, unless the bundle is not what the side file says.</summary>
    public static ErrorReason? GenerateCacheFileFromManifest(string bundlePath)
    {
        var sideFile = bundlePath + BundleFormat.SideFileExtension;
        if (Disk.Read(files => files.ReadText(sideFile)) is not { } text || Disk.Read(files => files.ReadBytes(bundlePath)) is not { } bundle)
            return ErrorReason.IOException;

        var hash = BundleFormat.HashInSideFile(text);
        if (BundleFormat.ParseHash(hash) is not { } promised || promised != BundleFormat.ParseHash(BundleFormat.HashOf(bundle)))
            return ErrorReason.NetworkError;
        if (!WriteRecord(bundlePath, hash!, Clock.UtcNow.ToLocalTime()))
            return ErrorReason.IOException;

        Disk.Delete(sideFile);
        return null;
    }

    public static bool IsBundleFilePresent(string bundlePath) => Disk.Exists(bundlePath);

    public static string? ReadBundleHash(string bundlePath) => ReadRecord(bundlePath).FirstOrDefault();

    public static bool HasHash(string bundlePath, string hash) =>
        BundleFormat.ParseHash(ReadBundleHash(bundlePath)) is { } recorded && recorded == BundleFormat.ParseHash(hash);

    /// <summary>The local time of the download, unless another has been saved since.</summary>
    public static DateTime? ReadBundleLastUsageTime(string bundlePath) =>
        long.TryParse(ReadRecord(bundlePath).ElementAtOrDefault(1), CultureInfo.InvariantCulture, out var seconds)
        && seconds >= SecondsOf(DateTime.MinValue) && seconds <= SecondsOf(DateTime.MaxValue)
            ? new DateTime(DateTime.UnixEpoch.Ticks + seconds * TimeSpan.TicksPerSecond)
            : null;

    /// <summary>Does nothing for a bundle without a record.</summary>
    public static void SaveBundleLastUsageTime(string bundlePath, DateTime localTime)
    {
        if (ReadBundleHash(bundlePath) is { } hash)
            WriteRecord(bundlePath, hash, localTime);
    }

    /// <summary>False when the record or the bundle stays.</summary>
    public static bool ClearBundleFile(string bundlePath)
    {
        Disk.Delete(bundlePath + BundleFormat.SideFileExtension);
        return Disk.Delete(bundlePath + CacheFileExtension) && Disk.Delete(bundlePath);
    }

    private static string[] ReadRecord(string bundlePath) => Disk.Exists(bundlePath + CacheFileExtension)
        ? Disk.Read(files => File.ReadAllLines(files.FullPath(bundlePath + CacheFileExtension))) ?? []
        : [];

    private static long SecondsOf(DateTime localTime) => (localTime.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond;

    private static bool WriteRecord(string bundlePath, string hash, DateTime localTime)
    {
        var record = string.Create(CultureInfo.InvariantCulture, $"{hash}{Environment.NewLine}{SecondsOf(localTime)}");
        return Disk.Try(files => File.WriteAllText(files.FullPath(bundlePath + CacheFileExtension), record));
    }
}
