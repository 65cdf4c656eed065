/*
 * Checks which log calls end up as lines, which vanish and which throw, for tagged loggers, the
 * tag asset, the static logger and assertions. The tests log first and then compare the lines that
 * CapturedLog has gathered. The assertion override is static, so Dispose puts it back to null;
 * left at true, it would make failing assertions in later tests throw.
 */
namespace Tidecall.Core.Tests;

public sealed class LoggingTests : IDisposable
{
    private readonly CapturedLog log = new();

    public void Dispose()
    {
        log.Dispose();
        Core.Assert.OverrideThrowExceptions = null;
    }

    [Fact]
    public void LevelsAreDroppedWrittenSilentOrThrown()
    {
        // Of the levels below Critical only Warning and Error leave a line here. Critical throws
        // instead, with the tag in its message.
        var logger = new EngineLogger { MinSeverity = LogLevel.Warning }.Get("Net");
        for (var level = LogLevel.Debug; level < LogLevel.Critical; level++)
            logger.LogRelease(level, "slow");

        Assert.Equal(["Warning Net:: slow", "Error Net:: slow"], log.Lines);
        Assert.Equal("Net:: lost", Assert.Throws<Exception>(() => logger.LogRelease(LogLevel.Critical, "lost")).Message);
    }

    [Theory]
    [InlineData(true, "white untagged")]
    [InlineData(false, "white new untagged")]
    public void TagsAreFilteredEvenWhenHidden(bool useWhiteList, string expected)
    {
        // With the white list on, the unknown tag "new" is dropped like the black one; with it
        // off, "new" passes. Either way it is appended to the asset, and a null tag gets through.
        var tags = new LoggingTagsAsset
        {
            UseWhiteList = useWhiteList,
            Tags = [new() { TagName = "white", IsWhiteListed = true }, new() { TagName = "black", IsBlackListed = true }],
        };
        var logger = new EngineLogger(tags) { ShowLogTags = false };
        foreach (var tag in new[] { "white", "black", "new", null })
            logger.LogRelease(LogLevel.Log, tag ?? "untagged", tag);

        Assert.Equal(expected.Split(' ').Select(text => "Log " + text), log.Lines);
        Assert.Equal("new", tags.Tags[^1].TagName);
    }

    [Fact]
    public void TheSmallLoggerFindsItsTagOnAnInterface()
    {
        Logs.Logger.LogError(new Tracker(), "lost");
        Logs.Logger.Log(this, "plain");
        Assert.Equal(["Error [Track] → lost", "Log plain"], log.Lines);
    }

    [Fact]
    public void AFailedAssertionThrowsOnlyWhenAskedTo()
    {
        Core.Assert.That(true, "fine");
        Core.Assert.That(false, "odd");
        Assert.Equal(["Error Assertion failed: odd"], log.Lines);

        Core.Assert.OverrideThrowExceptions = true;
        Assert.Equal("Assertion failed: odd", Assert.Throws<Exception>(() => Core.Assert.Fail("odd")).Message);
    }

    [LogSettings("Track")]
    private interface ITracker;

    /// <summary>
    /// Has no attribute of its own, so the tag must be found on ITracker.
    /// </summary>
    private sealed class Tracker : ITracker;
}
