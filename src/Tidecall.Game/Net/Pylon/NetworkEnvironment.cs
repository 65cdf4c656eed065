using System.Net;
using System.Security.Cryptography.X509Certificates;

namespace Tidecall.Game.Net;

/// <summary>What the framed connection takes from the machine: timers, name resolution and trusted roots.</summary>
public sealed record NetworkEnvironment
{
    /// <summary>What new connections use unless they are told otherwise.</summary>
    public static NetworkEnvironment Default { get; set; } = new();

    public TimeProvider Timers { get; init; } = TimeProvider.System;

    public Func<string, CancellationToken, Task<IPAddress[]>> Resolve { get; init; } = Dns.GetHostAddressesAsync;

    /// <summary>Replaces the system's trust store when set.</summary>
    public X509Certificate2? TrustedRoot { get; init; }
}
