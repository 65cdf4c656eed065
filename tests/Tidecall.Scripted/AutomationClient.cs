using System.Net;
using System.Net.Sockets;
using System.Text.Json;

namespace Tidecall.Scripted;

/// <summary>A test driver's end of the automation endpoint, on a port that was free a moment ago.</summary>
public sealed class AutomationClient : IDisposable
{
    private readonly HttpClient http = new() { Timeout = TimeSpan.FromMinutes(1) };

    public AutomationClient()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        Port = ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    public int Port { get; }

    /// <summary>The arguments that make the game listen there.</summary>
    public string[] Arguments => [Game.DevTools.AutomationTestHttpServer.PortOption, $"{Port}"];

    /// <summary>The status is 0 while nobody listens.</summary>
    public (int Status, string Text) Post(string endpoint, string body)
    {
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, $"http://127.0.0.1:{Port}/{endpoint}/");
            request.Content = new StringContent(body);
            using var answer = http.Send(request);
            return ((int)answer.StatusCode, new StreamReader(answer.Content.ReadAsStream()).ReadToEnd());
        }
        catch (HttpRequestException)
        {
            return (0, "null");
        }
    }

    public string Ask(string endpoint, params object[] arguments) => Post(endpoint, JsonSerializer.Serialize(arguments)).Text;

    public void Dispose() => http.Dispose();
}
