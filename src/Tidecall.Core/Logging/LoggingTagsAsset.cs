namespace Tidecall.Core;

/// <summary>Says which tags may log. A tag it has never seen is added to the list with both flags off.</summary>
public sealed class LoggingTagsAsset : Asset
{
    public const string ResourcePath = "LoggingTags/LoggingTags";

    private readonly Dictionary<string, SerializableTag> tagsByName = [];

    public bool UseWhiteList { get; init; }

    public List<SerializableTag> Tags { get; init; } = [];

    public bool CanLogWithTag(string tag)
    {
        var entry = FetchOrAdd(tag);
        return UseWhiteList ? entry.IsWhiteListed : !entry.IsBlackListed;
    }

    public void RemoveTag(string tag)
    {
        lock (tagsByName)
        {
            tagsByName.Remove(tag);
            if (Find(tag) is { } entry)
                Tags.Remove(entry);
        }
    }

    // The content pipeline logs from its worker threads.
    private SerializableTag FetchOrAdd(string tag)
    {
        lock (tagsByName)
        {
            if (tagsByName.TryGetValue(tag, out var entry))
                return entry;

            entry = Find(tag);
            if (entry is null)
                Tags.Add(entry = new SerializableTag { TagName = tag });
            return tagsByName[tag] = entry;
        }
    }

    private SerializableTag? Find(string tag) => Tags.Find(entry => entry.TagName == tag);

    public sealed class SerializableTag : IData
    {
        public string TagName { get; init; } = "";
        public bool IsWhiteListed { get; init; }
        public bool IsBlackListed { get; init; }
    }
}
