/*
 * Reads the game's sources as text and fails if a file uses a room that stands later in the table
 * of docs/architecture.md than its own. A use is a namespace in the text or a message, which
 * counts for the room that declares it.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Tidecall.Game.Tests.App;

/// <summary>Keeps the order of rooms that docs/architecture.md shows.</summary>
public sealed partial class RoomOrderTests
{
    [Fact]
    public void ARoomUsesOnlyThoseBelowIt()
    {
        // Three levels up from this source file, so the test needs the source tree where it was
        // compiled.
        var root = Path.Combine(Path.GetDirectoryName(ThisFile())!, "../../..");
        var home = Path.Combine(root, "src/Tidecall.Game");
        var rooms = RoomInTable.Matches(File.ReadAllText(Path.Combine(root, "docs/architecture.md")))
            .Select(row => row.Groups[1].Value).Where(room => Directory.Exists(Path.Combine(home, room))).ToList();
        // A directory missing from the table fails here, since its files would otherwise go
        // unchecked.
        Assert.Equal(Directory.GetDirectories(home).Select(Path.GetFileName).Except(["bin", "obj"]).Order(), rooms.Order());

        var files = rooms.SelectMany(room => Directory.GetFiles(Path.Combine(home, room), "*.cs", SearchOption.AllDirectories)
            .Select(file => (Room: room, Name: Path.GetFileName(file), Text: File.ReadAllText(file)))).ToList();
        // A lookup gives an empty sequence for an unknown name, so unmatched messages add no use.
        var messages = files.Where(file => file.Name.StartsWith("Message.", StringComparison.Ordinal))
            .SelectMany(file => NewMessage.Matches(file.Text).Select(message => (Name: message.Groups[1].Value, file.Room)))
            .ToLookup(message => message.Name, message => message.Room);

        // A name that is no room has index -1 and is thus not reported.
        var up =
            from file in files
            from room in UsedRoom.Matches(file.Text).Select(use => use.Groups[1].Value)
                .Concat(UsedMessage.Matches(file.Text).SelectMany(use => messages[use.Groups[1].Value]))
            where rooms.IndexOf(room) > rooms.IndexOf(file.Room)
            select $"{file.Room}/{file.Name} uses {room}";
        Assert.Empty(up.Distinct());
    }

    [GeneratedRegex(@"^\| `(\w+)` \|", RegexOptions.Multiline)]
    private static partial Regex RoomInTable { get; }

    [GeneratedRegex(@"Tidecall\.(?:Game|Core)\.(\w+)")]
    private static partial Regex UsedRoom { get; }

    [GeneratedRegex(@"\bMessage\.\w+\.(\w+)")]
    private static partial Regex UsedMessage { get; }

    [GeneratedRegex(@"\brecord (\w+)")]
    private static partial Regex NewMessage { get; }

    /// <summary>
    /// The compiler fills in the path of the calling file, so it must be called without an
    /// argument.
    /// </summary>
    private static string ThisFile([CallerFilePath] string path = "") => path;
}
