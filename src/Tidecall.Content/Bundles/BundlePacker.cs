using System.Text;
using Tidecall.Game.Bundles;

namespace Tidecall.Content.Bundles;

/// <summary>Lays the bundles out as on a content server: a folder for each group, with manifest, bundles and side files.</summary>
public static class BundlePacker
{
    public const string Folder = "Bundles";

    /// <param name="encode">Makes the bytes of a content file; it is given the file's path for its error messages.</param>
    public static IEnumerable<(string Path, byte[] Bytes)> Pack(
        IReadOnlyDictionary<BundleAddress, object> assets, Func<string, object, byte[]> encode)
    {
        var bundles = assets.GroupBy(entry => (entry.Key.Group, entry.Key.Bundle))
            .OrderBy(bundle => bundle.Key.Bundle, StringComparer.Ordinal)
            .ToList();
        CheckNames([.. bundles.Select(bundle => bundle.Key)]);
        var packed = bundles.AsParallel().AsOrdered().Select(bundle =>
        {
            var path = $"{Folder}/{bundle.Key.Group}/{bundle.Key.Bundle}";
            var table = bundle.OrderBy(entry => entry.Key.Asset, StringComparer.Ordinal)
                .ToDictionary(entry => entry.Key.Asset, entry => entry.Value);
            var bytes = encode(path, table);
            return (bundle.Key.Group, Name: bundle.Key.Bundle, Path: path, Bytes: bytes, Hash: BundleFormat.HashOf(bytes));
        }).ToList();

        foreach (var bundle in packed)
        {
            yield return (bundle.Path, bundle.Bytes);
            yield return (bundle.Path + BundleFormat.SideFileExtension, Encoding.UTF8.GetBytes(BundleFormat.SideFile(bundle.Hash)));
        }

        // What bundles share lies in the program's resources, so none depends on another.
        foreach (var group in BundleGroups.All)
        {
            var entries = packed.Where(bundle => bundle.Group == group)
                .Select(bundle => new GroupManifest.Entry(bundle.Name, bundle.Hash, []));
            yield return ($"{Folder}/{group}/{group}", new GroupManifest([.. entries]).ToBytes());
        }
    }

    private static void CheckNames(List<(string Group, string Bundle)> bundles)
    {
        foreach (var (group, name) in bundles)
        {
            if (!BundleGroups.All.Contains(group))
                throw new InvalidDataException($"The bundle '{name}' is put into '{group}', which is no group.");
            if (name == "" || name == group || !name.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-'))
                throw new InvalidDataException($"'{name}' is no name for a bundle of '{group}'.");
            if (bundles.Count(other => other.Bundle.Equals(name, StringComparison.OrdinalIgnoreCase)) > 1)
                throw new InvalidDataException($"More than one bundle is called '{name}'.");
        }
    }
}
