/*
 * Checks which servers PylonConnection accepts over TLS, how it moves on from one address to the
 * next, and when it gives up. The Resolve function of the environment stands in for DNS and sends
 * the made-up host name to loopback addresses, where a ScriptedServer or a bare TcpListener plays
 * the server. The private Connect method opens an encrypted connection and closes it again, so a
 * test only looks at whether that failed and how.
 */
using System.Net;
using System.Net.Sockets;
using Tidecall.Game.Net;

namespace Tidecall.Game.Tests.Net;

public sealed class PylonConnectionTests
{
    private const string Host = "game.test";

    /// <summary>
    /// The name is still the one that the certificate must match, although the connection goes to
    /// the loopback address.
    /// </summary>
    private static readonly NetworkEnvironment Loopback = new() { Resolve = (_, _) => Task.FromResult(new[] { IPAddress.Loopback }) };

    public enum Certificate { Genuine, OfAnotherHost, Forged }

    public enum Trust { System, Root, PinOfServer, PinOfIssuer, PinOfStranger }

    /// <summary>
    /// The pin of a server's own certificate is enough even if the host name differs. The pin of an
    /// issuer is not: the name must match and the issuer must really have signed. With Trust.System
    /// the test root is unknown, so even the genuine certificate fails.
    /// </summary>
    [Theory]
    [InlineData(Certificate.Genuine, Trust.Root, true)]
    [InlineData(Certificate.Genuine, Trust.System, false)]
    [InlineData(Certificate.OfAnotherHost, Trust.Root, false)]
    [InlineData(Certificate.Forged, Trust.Root, false)]
    [InlineData(Certificate.OfAnotherHost, Trust.PinOfServer, true)]
    [InlineData(Certificate.Genuine, Trust.PinOfIssuer, true)]
    [InlineData(Certificate.Genuine, Trust.PinOfStranger, false)]
    [InlineData(Certificate.OfAnotherHost, Trust.PinOfIssuer, false)]
    [InlineData(Certificate.Forged, Trust.PinOfIssuer, false)]
    public async Task OnlyATrustedOrPinnedServerIsAccepted(Certificate kind, Trust trust, bool accepted)
    {
        var certificate = kind switch
        {
            Certificate.Genuine => TestCertificates.For(Host),
            Certificate.OfAnotherHost => TestCertificates.For("other.test"),
            _ => TestCertificates.Forged(Host),
        };
        // The server sends the issuer along even with a forged certificate. Finding a pinned
        // issuer among the certificates sent must therefore not suffice.
        Assert.Contains(TestCertificates.Issuer, certificate.IntermediateCertificates);
        var pins = trust switch
        {
            Trust.PinOfServer => new CertificatePins([CertificatePins.Digest(certificate.TargetCertificate)]),
            Trust.PinOfIssuer => new CertificatePins([CertificatePins.Digest(TestCertificates.Issuer)]),
            Trust.PinOfStranger => new CertificatePins([new byte[32]]),
            _ => null,
        };
        var environment = Loopback with { TrustedRoot = trust == Trust.Root ? TestCertificates.Root : null };
        using var server = new ScriptedServer(certificate);

        var failure = await Record.ExceptionAsync(() => Connect(server.Port, environment, pins));

        Assert.Equal(accepted ? null : "unable to connect to any address", failure?.Message);
    }

    /// <summary>
    /// A digest has 32 bytes, so one of 20 is refused when the pins are created and not at the
    /// first connection.
    /// </summary>
    [Fact]
    public void APinMustBeADigest() => Assert.Throws<ArgumentException>(() => new CertificatePins([new byte[20]]));

    [Fact]
    public async Task TheNextAddressIsTriedAfterARefusalAndAfterAFailedTlsHandshake()
    {
        using var server = new ScriptedServer(TestCertificates.For(Host));
        IPAddress closed = IPAddress.Parse("127.0.0.2"), notTls = IPAddress.Parse("127.0.0.3");
        using var impostor = new TcpListener(notTls, server.Port);
        impostor.Start();
        var environment = new NetworkEnvironment
        {
            Resolve = (_, _) => Task.FromResult(new[] { closed, notTls, IPAddress.Loopback }),
            TrustedRoot = TestCertificates.Root,
        };

        var connecting = Connect(server.Port, environment);
        using var visitor = await impostor.AcceptSocketAsync();
        visitor.Send("This is no TLS record"u8);

        await connecting;
    }

    [Fact]
    public async Task ASilentAddressHoldsTheNextOneUpForASecond()
    {
        using var server = new ScriptedServer(TestCertificates.For(Host));
        var silent = IPAddress.Parse("127.0.0.2");
        using var listener = new TcpListener(silent, server.Port);
        listener.Start();
        var timers = new ManualTimers();
        var environment = new NetworkEnvironment
        {
            Resolve = (_, _) => Task.FromResult(new[] { silent, IPAddress.Loopback }), TrustedRoot = TestCertificates.Root, Timers = timers,
        };

        var connecting = Connect(server.Port, environment);
        using var visitor = await listener.AcceptSocketAsync();
        // The first byte received shows that the client has begun its TLS handshake with the
        // silent address. Only then does firing the 1-second timer bring in the next address.
        await visitor.ReceiveAsync(new byte[1]);
        timers.Elapse(1);
        await connecting;
        // Once a connection is won, the attempt at the silent address must end too and leave no
        // timer behind.
        Eventually.True(() => timers.Armed.Length == 0);
    }

    [Fact]
    public async Task ResolutionAndTlsHaveTimeLimits()
    {
        var timers = new ManualTimers();
        // This task never completes, so only the 10-second timer can end the resolution.
        var unresolved = Connect(1, new() { Timers = timers, Resolve = (_, _) => new TaskCompletionSource<IPAddress[]>().Task });
        timers.Elapse(10);
        Assert.Equal("DNS timeout", (await Assert.ThrowsAsync<IOException>(() => unresolved)).Message);

        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        var unanswered = Connect((ushort)((IPEndPoint)silent.LocalEndpoint).Port, Loopback with { Timers = timers });
        using var visitor = await silent.AcceptSocketAsync();
        await visitor.ReceiveAsync(new byte[1]);
        // The listener accepts but never speaks, so the TLS handshake runs into its 20-second
        // limit. The timeout arrives as the inner exception of an IOException.
        timers.Elapse(20);
        Assert.IsType<TimeoutException>((await Assert.ThrowsAsync<IOException>(() => unanswered)).InnerException);
    }

    private static async Task Connect(ushort port, NetworkEnvironment environment, CertificatePins? pins = null)
    {
        using var connection = await PylonConnection.ConnectAsync(Host, port, encrypted: true, pins, environment, default);
    }
}
