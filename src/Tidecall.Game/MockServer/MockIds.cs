/*
 * Makes random text ids, either a whole GUID or a prefix with a short random ending.
 */
namespace Tidecall.Game.MockServer;

internal static class MockIds
{
    public static string New() => Guid.NewGuid().ToString();

    /// <summary>
    /// Five hex digits allow 1,048,576 endings, so these ids suit small numbers of things.
    /// </summary>
    public static string New(string prefix) => prefix + New()[..5];
}
