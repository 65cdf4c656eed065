/*
 * Starts a game with an empty cache, times the frames in which bundle groups are at work, then
 * compares the cost with plain file copies and decoding with hashing. A handler on the game's
 * steps gathers the frame times while ToTitle runs. Everything after that works on the list of
 * files the start has left in the cache folder.
 */
using System.Diagnostics;
using Tidecall.Game.Bundles;
using Tidecall.Scripted;

namespace Tidecall.Bench;

/// <summary>What filling the bundle cache adds to a first start, and how long its bundles take to decode.</summary>
public sealed class BundleBenchmark : IBenchmark
{
    public string Name => "bundles";

    public void Run()
    {
        using var game = new TestGame().Start();
        var (frames, busy, longest, frame) = (0, TimeSpan.Zero, TimeSpan.Zero, Stopwatch.StartNew());
        game.Stepped += () =>
        {
            // A frame counts if some group is still working when it ends. The stopwatch restarts
            // after each step, counted or not, so that idle time does not run into the next frame.
            if (AssetBundlesControl.GetAllManagers().Any(group => group.IsWorking))
                (frames, busy, longest) = (frames + 1, busy + frame.Elapsed, frame.Elapsed > longest ? frame.Elapsed : longest);
            frame.Restart();
        };
        game.ToTitle();

        var cached = DataFolder.Files.ListFiles(BundleGroups.CacheFolder, recursive: true);
        var bundles = AssetBundlesControl.GetAllManagers().Sum(group => group.GetCachedBundles().Count);
        var megabytes = cached.Sum(file => new FileInfo(DataFolder.Files.FullPath(file)).Length) / 1e6;
        Console.WriteLine(
            $"A first start caches {bundles} bundles ({megabytes:0.0} MB) in {frames} frames, which take {busy.TotalMilliseconds:0} ms; " +
            $"the longest {longest.TotalMilliseconds:0} ms");

        frame.Restart();
        // The copies land beside their sources but not in the list, which was made before. The
        // frame stopwatch can be used again because no step runs here to restart it.
        cached.ForEach(file => File.Copy(DataFolder.Files.FullPath(file), DataFolder.Files.FullPath(file + ".copy")));
        Console.WriteLine($"Copying the same files bare: {frame.ElapsedMilliseconds} ms");

        // Picks the files that have a companion: a file x is taken if x.cache is listed too. They
        // are read into memory first, which keeps the disk out of the timing.
        List<byte[]> contents = [.. cached.Where(file => cached.Contains(file + ".cache")).Select(DataFolder.Files.ReadBytes)];
        Measure.Compare("Decoding them all, against checking their hashes as each load does", calls: 1,
            () => contents.ForEach(bytes => ContentFile.Read(bytes)), () => contents.ForEach(bytes => BundleFormat.HashOf(bytes)));
    }
}
