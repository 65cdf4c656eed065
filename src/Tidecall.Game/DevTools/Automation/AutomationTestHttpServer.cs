/*
 * Takes requests on worker threads and queues each as an action that OnUpdate runs on the main
 * loop, where scene objects may be touched. Accept hands every connection to Receive, which reads
 * the arguments and queues a call to Answer; Answer picks the handler by name and Reply writes its
 * text back on a worker. The queue is the only way from the workers to the handlers. The handler
 * table has to be filled before Listen starts, since a request may arrive at once.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Text;
using System.Text.Json;

namespace Tidecall.Game.DevTools;

/// <summary>Lets a test driver look into a development build over HTTP. Workers read the requests, the main loop answers them.</summary>
public sealed class AutomationTestHttpServer : Component
{
    /// <summary>The command-line option whose value takes the place of <see cref="Port"/>.</summary>
    public const string PortOption = "-automation-port";

    /// <summary>
    /// In bytes. ReadArguments sets aside a buffer one byte larger for each request.
    /// </summary>
    private const int LongestBody = 64 * 1024;

    /// <summary>
    /// Filled by Receive on worker threads and emptied by OnUpdate, hence the concurrent queue.
    /// </summary>
    private readonly ConcurrentQueue<Action> mainThreadActions = new();
    private Dictionary<string, IEndpointHandler> endpointHandlers = [];
    /// <summary>
    /// Stays null until a listener has really started, so IsListening is false after a failed
    /// Listen and OnDestroyed has nothing to stop.
    /// </summary>
    private HttpListener? listener;

    /// <summary>The host name to listen on. Requests are not authenticated, so anything but loopback exposes the player's record.</summary>
    public string Url { get; init; } = "127.0.0.1";

    public string Port { get; init; } = "8080";

    public bool IsListening => listener is { IsListening: true };

    protected override void OnCreated()
    {
        if (!Development.IsOn)
            Object.Destroy();
    }

    protected override void OnStarted()
    {
        // Tested again here, so that no port is opened even if this runs after OnCreated has asked
        // for destruction.
        if (!Development.IsOn)
            return;

        // The framework component must already be in a scene, because the handlers keep this
        // reference and use it without a null check.
        var framework = Scenes.Find<IAutomationTestFramework>()!;
        var builder = new MessageObjectBuilder();
        IEndpointHandler[] handlers =
        [
            new GetActiveSceneEndpointHandler(framework),
            new GetElementByPathEndpointHandler(framework, builder),
            new GetElementByTagEndpointHandler(framework, builder),
            new WaitForScreenEndpointHandler(framework),
            new WaitForPopupEndpointHandler(framework),
            new GetPlayerDataEndpointHandler(Scenes.Find<AutomationTestFrameworkTidecall>()!),
        ];
        // Names are matched with exact case, and two handlers with the same name would throw here.
        endpointHandlers = handlers.ToDictionary(handler => handler.Endpoint);
        // With "-automation-port 9000" the element after the option is "9000". If the option is
        // missing or comes last, there is no such element and Port is used.
        Listen(Device.Current.Arguments.SkipWhile(argument => argument != PortOption).ElementAtOrDefault(1) ?? Port);
    }

    protected override void OnUpdate()
    {
        // An action returns at its first unfinished await, so a request that waits for a screen
        // doesn't hold up the frame or the requests behind it.
        while (mainThreadActions.TryDequeue(out var action))
            action();
    }

    protected override void OnDestroyed()
    {
        if (!IsListening)
            return;

        PlatformLog.Info("Stopping HTTP listener");
        listener!.Abort();
    }

    /// <summary>
    /// ObjectDisposedException, which a stopped listener or closed response can throw, is covered
    /// as a kind of InvalidOperationException.
    /// </summary>
    private static bool IsHangUp(Exception failure) => failure is HttpListenerException or IOException or InvalidOperationException;

    private static async Task<JsonElement[]> ReadArguments(HttpListenerRequest request)
    {
        // The extra byte tells a full body from one that is too long: 65,536 bytes pass, while
        // 65,537 are refused without reading on.
        var body = new byte[LongestBody + 1];
        var length = await request.InputStream.ReadAtLeastAsync(body, body.Length, throwOnEndOfStream: false);
        if (length > LongestBody)
            throw new BadRequestException($"The body is longer than {LongestBody} bytes.");

        // Only an explicit charset in the content type overrides UTF-8.
        var text = (request.ContentType?.Contains("charset") == true ? request.ContentEncoding : Encoding.UTF8).GetString(body, 0, length);
        try
        {
            // An empty body and a JSON null both count as no arguments.
            return string.IsNullOrWhiteSpace(text) ? [] : JsonSerializer.Deserialize<JsonElement[]>(text) ?? [];
        }
        catch (JsonException)
        {
            throw new BadRequestException("The body is not a JSON array.");
        }
    }

    /// <summary>
    /// Runs on a worker, so a slow client can't stall the main loop. A connection that broke is
    /// dropped quietly, as nobody is left to tell.
    /// </summary>
    private static Task Reply(HttpListenerResponse response, HttpStatusCode status, string text) => Task.Run(async () =>
    {
        try
        {
            var bytes = Encoding.ASCII.GetBytes(text);
            (response.StatusCode, response.ContentType, response.ContentLength64) = ((int)status, "text/plain", bytes.Length);
            await response.OutputStream.WriteAsync(bytes);
            response.Close();
        }
        catch (Exception failure) when (IsHangUp(failure))
        {
            response.Abort();
        }
    });

    private void Listen(string port)
    {
        var opened = new HttpListener();
        try
        {
            opened.Prefixes.Add($"http://{Url}:{port}/");
            // HttpListener matches a prefix against the host in the request, so localhost needs
            // its own beside a numeric address.
            opened.Prefixes.Add($"http://localhost:{port}/");
            opened.Start();
        }
        catch (Exception failure) when (failure is HttpListenerException or ArgumentException)
        {
            PlatformLog.Warning($"The automation endpoint stays off: {Url}:{port} can't be opened ({failure.Message}).");
            return;
        }

        // Published only after Start has succeeded; Accept gets the same instance as an argument
        // and doesn't depend on the field.
        listener = opened;
        _ = Task.Run(() => Accept(opened));
    }

    private async Task Accept(HttpListener source)
    {
        while (source.IsListening)
        {
            try
            {
                // Receive isn't awaited, so one slow body doesn't keep the next client waiting.
                _ = Receive(await source.GetContextAsync());
            }
            catch (Exception failure) when (IsHangUp(failure))
            {
                // Either the listener was stopped, which ends the loop, or one client went away.
            }
        }
    }

    private async Task Receive(HttpListenerContext context)
    {
        // The raw URL without its slashes is the name: "/GetPlayerData" becomes "GetPlayerData". A
        // query string would stay part of it and match no handler.
        var endpoint = (context.Request.RawUrl ?? "").Replace("/", "");
        try
        {
            var arguments = await ReadArguments(context.Request);
            mainThreadActions.Enqueue(() => Answer(endpoint, arguments, context.Response).Forget());
        }
        catch (Exception failure)
        {
            // Whatever goes wrong while reading is answered from the worker and never reaches the
            // main loop.
            await Reply(context.Response, HttpStatusCode.BadRequest, failure.Message);
        }
    }

    private async Task Answer(string endpoint, JsonElement[] arguments, HttpListenerResponse response)
    {
        PlatformLog.Info($"Got request to an endpoint {endpoint} with args {JsonSerializer.Serialize(arguments)}");
        try
        {
            // The handler is awaited here, but the reply isn't. A handler's null is sent as the
            // text "null", so a missing element is still a 200.
            _ = endpointHandlers.TryGetValue(endpoint, out var handler)
                ? Reply(response, HttpStatusCode.OK, await handler.HandleRequest(arguments) ?? "null")
                : Reply(response, HttpStatusCode.NotFound, "There is no such endpoint.");
        }
        catch (BadRequestException failure)
        {
            _ = Reply(response, HttpStatusCode.BadRequest, failure.Message);
        }
        catch (Exception failure)
        {
            _ = Reply(response, HttpStatusCode.InternalServerError, $"The request failed with {failure.GetType().Name}.");
            // The client learns only the exception's type; the exception itself goes on to the
            // task that Receive's action forgets.
            throw;
        }
    }
}
