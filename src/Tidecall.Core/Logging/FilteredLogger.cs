/*
 * Lets the tags asset decide on each tag; without one, every tag may log.
 */
namespace Tidecall.Core;

public abstract class FilteredLogger(LoggingTagsAsset? tagsData) : Logger
{
    protected override bool CanLogTag(string tag) => tagsData?.CanLogWithTag(tag) ?? true;
}
