/*
 * Holds the translation keys of an info popup: a title and a list of paragraphs, each built from
 * text through a constructor of InfoPopupEntryItem.
 */
namespace Tidecall.Game.Config;

public sealed class InfoPopupEntry : BaseModelItem
{
    [TextKey]
    public string Title { get; init; } = "";

    [ModelProperty(ClassFormat = ClassFormat.Constructor)]
    public List<InfoPopupEntryItem> Items { get; init; } = [];
}

/// <summary>The translation keys of one paragraph.</summary>
public sealed class InfoPopupEntryItem
{
    public InfoPopupEntryItem(string title, string message) => (Title, Message) = (title, message);

    /// <summary>Reads "title, message" or "message".</summary>
    public InfoPopupEntryItem(string text)
    {
        // Parts after the second are dropped: "a, b, c" gives title a and message b. A lone "a"
        // becomes the message under an empty title, so a message can't contain a comma itself.
        var parts = text.Split(',', StringSplitOptions.TrimEntries);
        (Title, Message) = parts.Length > 1 ? (parts[0], parts[1]) : ("", parts[0]);
    }

    [TextKey]
    public string Title { get; }

    [TextKey]
    public string Message { get; }
}
