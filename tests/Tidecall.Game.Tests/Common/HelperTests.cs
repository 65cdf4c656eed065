/*
 * Checks small helpers such as saved properties, timers, events, pools, web requests and
 * rectangles on a TestHost. Each test gets its own host, since xUnit creates the class anew for
 * each, and Dispose ends it. Time passes only as the host is stepped, except in tests with a
 * scripted server, which wait in real time. Errors that nobody awaits are looked for in
 * host.Problems.
 */
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Tidecall.Game.Attic;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Tests;

public sealed class HelperTests : IDisposable
{
    private readonly TestHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void SavedPropertiesKeepTheirKindAndFallBackToTheirDefault()
    {
        var (mute, name) = (new SavedProperty<bool>("Mute", true), new SavedProperty<string?>("Name", null));
        Assert.Equal((true, null), (mute.Value, name.Value));
        (mute.Value, name.Value) = (false, "Finn");
        // The bool is stored as an integer. The fallback of -1 tells a stored false, which is 0,
        // from a missing key.
        Assert.Equal((0, "Finn"), (Preferences.GetInt("_sv_pr_Mute", -1), name.Value));
        mute.Clear();
        Assert.True(mute.Value);

        var (volume, heard) = (new ReactiveSavedProperty<float>("Volume", 1), new List<float>());
        volume.Subscribe(heard.Add, instantCallback: true);
        volume.Value = 0.25f;
        // The 1 comes from the instant callback at subscription, the 0.25 from the change.
        Assert.Equal([1, 0.25f], heard);
        Preferences.Flush();
        Assert.Contains("_sv_pr_Volume", File.ReadAllText(Path.Combine(host.Options.DataFolder, Preferences.FileName)));
    }

    [Fact]
    public void ADelayedActionGathersRequestsAndLosesNoneAfterAnEarlyRun()
    {
        var runs = 0;
        using var owner = new CancellationTokenSource();
        var save = new DelayedAction(() => runs++, TimeSpan.FromSeconds(1), TimeBase.Real, owner.Token);
        save.Schedule();
        host.Run(0.6f);
        save.Schedule();
        host.Run(0.6f);
        // The first request is due at 1 s, and the second, made at 0.6 s, joins it without moving
        // it. Had it restarted the delay, nothing would have run by 1.2 s.
        Assert.Equal(1, runs);

        save.Schedule();
        // Runs at once and takes the pending request with it, which makes two. The request made
        // afterwards is a new one and brings the third run.
        save.RunInstantly();
        save.Schedule();
        host.Run(2);
        Assert.Equal(3, runs);

        save.Schedule();
        // Cancelling the owner's token drops the pending run.
        owner.Cancel();
        host.Run(2);
        Assert.Equal(3, runs);
    }

    [Fact]
    public void AnAsyncEventRunsGroupsSideBySideAndInvocationsInTurn()
    {
        var (tide, calls) = (new AsyncEvent<int>(), new List<string>());
        Func<int, Task> Listener(string name) => number =>
        {
            calls.Add(name + number);
            // Listener b fails at once, while the others take two frames. That leaves time for b1
            // to come before c1, which waits for a1 in its own group.
            return name == "b" ? Task.FromException(new IOException()) : Wait.Frames(2);
        };
        tide.AddListener(Listener("c"), group: 1, order: 5);
        tide.AddListener(Listener("a"), group: 1, order: 1);
        tide.AddListener(Listener("b"), group: 2);
        // Completes with the next invocation, and successfully even though b fails in it.
        var next = tide.Task();

        tide.InvokeAsync(1).Forget();
        host.Finish(tide.InvokeAsync(2));

        Assert.Equal("a1 b1 c1 a2 b2 c2", string.Join(' ', calls));
        Assert.True(next.IsCompletedSuccessfully);
        // One for each invocation: b's error is reported and neither stops the other listeners nor
        // reaches the caller.
        Assert.Equal(2, host.Problems.Count());
    }

    [Fact]
    public void TheUpdateManagerServesEachKindOnceAtItsOwnPace()
    {
        var (updates, frames, steps) = (new UpdateManager(), new Counter(), new Counter());
        host.Add(new SceneObject { updates });
        updates.Register(frames);
        updates.Register(frames);
        updates.Register(frames, UpdateType.LateFrame);
        updates.Register(steps, UpdateType.FixedStep);
        host.Run(0.25f, step: 0.125f);
        updates.Unregister(frames);
        host.Step(0);
        // Two frames in two kinds make 4 calls, as the doubled registration adds nothing.
        // Unregister removes both kinds, so the last step adds none. The 0.25 s hold 12 fixed
        // steps.
        Assert.Equal((4, 12), (frames.Calls, steps.Calls));
    }

    [Fact]
    public void PooledRowsAreHiddenWhileFreeAndComeBackLast()
    {
        var list = host.Add(new SceneObject());
        var pool = new QueuePool<SceneObject>(() => new SceneObject().Copy(list), startPoolSize: 3).SetDefaultCallbacks();
        pool.GetItem();
        var second = pool.GetItem();
        // Of three rows one is still free, hidden and first. A row that is taken becomes visible
        // and moves to the end of the list.
        Assert.Equal([false, true, true], list.Children.Select(row => row.Active));
        Assert.Same(second, list.Children[^1]);
    }

    [Fact]
    public void ARequestToASilentServerEndsAtItsTimeOut()
    {
        // Port 0 lets the system pick a free one. Connections are never accepted or answered, so
        // only the time limit can end the request.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();

        // A step makes the host's context current again; on the test runner's, the aborted request would be waited for.
        host.Frames();
        var request = Utility.GetRequest($"http://{server.LocalEndpoint}/", default, timeout: 2);
        host.Run(1.9f);
        Assert.False(request.IsCompleted);
        // 1.9 s and up to 0.2 s more span the limit of 2 s. The request then ends with the default
        // result rather than an exception.
        Assert.Equal(default, host.Finish(request, seconds: 0.2f));
    }

    [Fact]
    public void ARequestAnswersWithTheTextOrTheError()
    {
        using var server = new ScriptedHttp();
        server.Answer("/answer", Utility.CompressString("abc"));
        var (found, missing) = (Ask("/answer"), Ask("/answerless"));
        Assert.Equal("abc"u8.ToArray(), Utility.DecompressBytes(Encoding.UTF8.GetBytes(found.Content!)));
        // An error status is still a completed request; only Result tells it from a success.
        Assert.Equal((true, HttpOutcome.ProtocolError), (missing.Completed, missing.Result));

        Utility.WebRequestResult Ask(string path)
        {
            var request = Utility.GetRequest(server.Url + path, default);
            host.RunInRealTimeUntil(() => request.IsCompleted);
            return host.Finish(request);
        }
    }

    [Fact]
    public void OnlyAPinnedKeyIsAccepted()
    {
        using var key = RSA.Create(2048);
        using var certificate = new CertificateRequest("CN=example.com", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1)
            .CreateSelfSigned(Clock.UtcNow, Clock.UtcNow.AddDays(1));
        // One match among several pins is enough, and the pin is the hex text of the public key
        // rather than of the certificate.
        var pinned = new CustomCertificateHandler("00", Convert.ToHexString(key.ExportRSAPublicKey()));
        Assert.True(pinned.ValidateCertificate(certificate.RawData));
        // Bytes that are no certificate are refused without an exception, and a handler without
        // pins refuses even a valid certificate.
        Assert.False(pinned.ValidateCertificate([1, 2, 3]));
        Assert.False(new CustomCertificateHandler().ValidateCertificate(certificate.RawData));
    }

    [Fact]
    public void RectanglesTolerateAHairAndScaleAboutAPivot()
    {
        var small = new Rect(0, 0, 10, 10);
        var large = small.Scale(2, 2, new Vector2(0.5f));
        // The pivot 0.5 is the centre (5, 5), which stays in place while the size doubles to 20: 5
        // - 10 = -5.
        Assert.Equal(new Rect(-5, -5, 20, 20), large);
        Assert.Equal((true, false), (small.Contains(small with { X = -0.005f }), small.Contains(small with { X = -0.02f })));
        // The order matters here: the large rectangle passes with the small one as its argument,
        // but not the other way round.
        Assert.Equal((true, false), (large.Overlaps(small, 0.01f), small.Overlaps(large, 0.01f)));
    }

    [Fact]
    public void TheBackKeyIsPublishedOnlyWhileItIsAvailable()
    {
        var (hub, available, presses) = (new MessageHub(), new ValueStack<bool>(false), 0);
        var receiver = new MessageReceiver<Message.UserInput.OnBackButtonPressed>();
        receiver.OnMessage += _ => presses++;
        hub.Subscribe(receiver);
        using var services = new Container(null, builder =>
        {
            builder.RegisterInstance<IMessageHub>(hub);
            builder.RegisterInstance(new BackButtonBlocker(available));
        });
        host.Add(new SceneObject { new InputEventsDispatchingService().Inject(services) });

        host.PressBack();
        available.SetValue(true, 1);
        host.PressBack();
        // Extra frames give the earlier, blocked press a chance to turn up late; the count of 1
        // shows that it was dropped.
        host.Frames(3);
        Assert.Equal(1, presses);
    }

    private sealed class Counter : IUpdatable
    {
        public int Calls { get; private set; }

        public void OnUpdate(float deltaTime) => Calls++;
    }
}
