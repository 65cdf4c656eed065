namespace Tidecall.Game.Navigation;

/// <summary>The records of one kind by name; those that lie in resource files are read when first asked for.</summary>
internal sealed class RecordTable<T> where T : Asset
{
    private readonly Dictionary<string, Func<T>> records = [];

    public void Fill(string resourceFolder, IEnumerable<T> listed)
    {
        if (resourceFolder.Length > 0)
        {
            foreach (var path in Resources.PathsIn(SMConfigurationData.FolderOf(resourceFolder, typeof(T))))
                records[Path.GetFileName(path)] = () => Resources.Require<T>(path);
        }

        foreach (var record in listed)
            records[record.Name] = () => record;
    }

    public bool Contains(string name) => records.ContainsKey(name);

    public T? Find(string name) => records.GetValue(name)?.Invoke();

    public int Add(IEnumerable<T> added) => added.Count(record => records.TryAdd(record.Name, () => record));

    /// <summary><paramref name="tryRelease"/> frees whatever lives of a record, or refuses.</summary>
    public int Remove(IEnumerable<T> removed, Func<T, bool> tryRelease) =>
        removed.Count(record => Contains(record.Name) && tryRelease(record) && records.Remove(record.Name));
}
