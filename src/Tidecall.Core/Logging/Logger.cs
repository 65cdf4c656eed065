namespace Tidecall.Core;

public enum LogLevel { Debug, Log, Warning, Error, Assert, Critical }

/// <summary>The logger that services are given: filters by level and tag, prefixes the tag and writes one line.</summary>
public abstract class Logger
{
    private readonly Dictionary<string, TagLogger> tagLoggers = [];

    /// <summary>Lower levels are dropped; unset lets everything through.</summary>
    public LogLevel? MinSeverity { get; set; }

    public bool ShowLogTags { get; set; } = true;

    public string LogTagSeparator { get; set; } = ":: ";

    public void LogRelease(LogLevel level, string message, string? tag = null)
    {
        if (level < MinSeverity)
            return;

        if (string.IsNullOrEmpty(tag))
            DoLog(level, message);
        else if (CanLogTag(tag))
            DoLog(level, ShowLogTags ? tag + LogTagSeparator + message : message);
    }

    public TagLogger Get(string tag)
    {
        lock (tagLoggers)
        {
            if (!tagLoggers.TryGetValue(tag, out var tagLogger))
                tagLoggers[tag] = tagLogger = new TagLogger(this, tag);
            return tagLogger;
        }
    }

    protected virtual bool CanLogTag(string tag) => true;

    protected abstract void DoLog(LogLevel level, string message);
}
