/*
 * Each handler turns the JSON arguments of one endpoint into a call on the automation framework
 * and its result into reply text. The server chooses a handler by its Endpoint name and awaits
 * HandleRequest on the main loop. Two abstract bases hold the argument checks for lookups and for
 * waits, so the classes derived from them supply only a name and a function.
 */
using System.Globalization;
using System.Text.Json;

namespace Tidecall.Game.DevTools;

public interface IEndpointHandler
{
    /// <summary>The endpoint's name in the path of a request.</summary>
    string Endpoint { get; }

    /// <summary>
    /// Null means that nothing was found. Throw BadRequestException for arguments that don't fit;
    /// any other exception is reported as a server error.
    /// </summary>
    Task<string?> HandleRequest(IReadOnlyList<JsonElement> requestArgs);
}

public sealed class BadRequestException(string message) : Exception(message);

public sealed class GetActiveSceneEndpointHandler(IAutomationTestFramework framework) : IEndpointHandler
{
    public string Endpoint => "GetActiveSceneName";

    public Task<string?> HandleRequest(IReadOnlyList<JsonElement> requestArgs) => Task.FromResult<string?>(framework.GetActiveSceneName());
}

/// <summary>
/// Takes the concrete framework because GetPlayerState isn't on the interface. Without a player
/// state the result is null.
/// </summary>
public sealed class GetPlayerDataEndpointHandler(AutomationTestFrameworkTidecall framework) : IEndpointHandler
{
    public string Endpoint => "GetPlayerData";

    public Task<string?> HandleRequest(IReadOnlyList<JsonElement> requestArgs) =>
        Task.FromResult(PlainMembers.Of(framework.GetPlayerState())?.ToJsonString());
}

public abstract class ElementEndpointHandler(string endpoint, Func<string, SceneObject?> find, MessageObjectBuilder builder)
    : IEndpointHandler
{
    public string Endpoint => endpoint;

    /// <summary>
    /// Only the first argument is read, and it must be a string; further ones are ignored. An
    /// element that isn't found gives null, not an error.
    /// </summary>
    public Task<string?> HandleRequest(IReadOnlyList<JsonElement> requestArgs) =>
        requestArgs is [{ ValueKind: JsonValueKind.String } text, ..]
            ? Task.FromResult(find(text.GetString()!) is { } element ? builder.BuildAll(element).ToJson() : null)
            : throw new BadRequestException("Expected [text].");
}

public sealed class GetElementByPathEndpointHandler(IAutomationTestFramework framework, MessageObjectBuilder builder)
    : ElementEndpointHandler("GetElementByPath", path => framework.GetElementByPath(path), builder);

public sealed class GetElementByTagEndpointHandler(IAutomationTestFramework framework, MessageObjectBuilder builder)
    : ElementEndpointHandler("GetElementByTag", tag => framework.GetElementByTag(tag), builder);

public abstract class WaitEndpointHandler(string endpoint, Func<string, float, Task<bool>> wait) : IEndpointHandler
{
    public string Endpoint => endpoint;

    public async Task<string?> HandleRequest(IReadOnlyList<JsonElement> requestArgs)
    {
        // At least four arguments are needed, of which the second and fourth are ignored. With [5,
        // null, "Shop", null] it waits up to 5 seconds for "Shop". The time may also be the string
        // "5", because ToString gives the same text for both, and the decimal sign is a point in
        // every culture.
        if (requestArgs is not [var time, _, { ValueKind: JsonValueKind.String } name, _, ..]
            || !float.TryParse(time.ToString(), CultureInfo.InvariantCulture, out var timeout))
            throw new BadRequestException("Expected [seconds, any, name, any].");

        return await wait(name.GetString()!, timeout) ? "true" : "false";
    }
}

public sealed class WaitForScreenEndpointHandler(IAutomationTestFramework framework)
    : WaitEndpointHandler("WaitForScreen", (name, timeout) => framework.WaitForScreen(name, timeout));

public sealed class WaitForPopupEndpointHandler(IAutomationTestFramework framework)
    : WaitEndpointHandler("WaitForPopup", (name, timeout) => framework.WaitForPopup(name, timeout));
