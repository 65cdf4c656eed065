/*
 * Pins down whom the message hub calls, in which order, and how that changes while a publish is
 * under way. Listen subscribes a Listener that writes its name into the shared list when it is
 * called, and Publish empties that list, sends one Bite and returns the names in the order of the
 * calls. Bite derives from Event and implements ILoud, so a single publish can reach subscribers
 * of all three types.
 */
namespace Tidecall.Core.Tests;

public sealed class MessageHubTests
{
    private readonly MessageHub hub = new();
    private readonly List<string> calls = [];

    [Fact]
    public void ServesByPriorityThenSeniorityAndResubscribingMovesOnlyAtAnotherPriority()
    {
        var (a, b) = (Listen<Bite>("a"), Listen<Bite>("b"));
        Listen<Bite>("popup", 10);
        // Subscribing again at the same priority keeps a's place ahead of b. The later move of b
        // to 10 puts it behind popup, which has been at 10 for longer.
        hub.Subscribe(a, 0);
        Assert.Equal("popup a b", Publish());

        hub.Subscribe(b, 10);
        Assert.Equal("popup b a", Publish());

        hub.Unsubscribe(b);
        Assert.False(hub.IsSubscribed(b));
        Assert.Equal("popup a", Publish());
    }

    [Theory]
    [InlineData(MessageAction.Ignored, "own later interface base")]
    [InlineData(MessageAction.Consumed, "own later* interface* base*")]
    [InlineData(MessageAction.Blocked, "own")]
    public void AnAnswerCarriesOverToInterfacesAndBaseClasses(MessageAction answer, string expected)
    {
        // Priorities count only among subscribers of one type: "base" at 100 still comes after
        // "own" at 0, because the message's own type is served first, then its interface, then its
        // base class. A subscriber to object isn't reached.
        Listen<Event>("base", 100);
        Listen<ILoud>("interface", 50);
        Listen<object>("everything");
        // Being the oldest Bite subscriber, "own" answers first. Consumed lets the others run with
        // the consumed flag set, shown as a star, while Blocked ends the publish for the interface
        // and base class too.
        Listen<Bite>("own").Answer = answer;
        Listen<Bite>("later");
        Assert.Equal(expected, Publish());
    }

    [Fact]
    public void ChangesDuringAPublishNeitherCallTheLeaverNorTheNewcomerWhoTookItsNode()
    {
        var first = Listen<Bite>("first");
        var leaver = Listen<Bite>("leaver");
        first.Reaction = () =>
        {
            // Clears itself first, so that the second publish doesn't unsubscribe and subscribe
            // all over again.
            first.Reaction = null;
            hub.Unsubscribe(leaver);
            Listen<Bite>("newcomer");
            // Event subscribers are served after those of Bite, so this one still gets the current
            // message, whereas the newcomer among the Bite subscribers has to wait for the next.
            Listen<Event>("base");
        };
        Assert.Equal("first base", Publish());
        Assert.Equal("first newcomer base", Publish());
    }

    [Fact]
    public void SurvivesNestedPublishesFailuresDestroyedReceiversAndDisposal()
    {
        var first = Listen<Bite>("first");
        var second = Listen<Bite>("second");
        Listen<string>("nested");
        first.Reaction = () => throw new InvalidOperationException();
        // The exception reaches the publisher, and the hub must still serve the next publish in
        // full.
        Assert.Throws<InvalidOperationException>(Publish);

        // Publishes on the hub directly, because the Publish helper would clear the names gathered
        // so far.
        first.Reaction = () => hub.PublishMessage("text");
        Assert.Equal("first nested second", Publish());

        first.IsDestroyed = true;
        Assert.Equal("second", Publish());
        // The publish before has not only skipped the destroyed receiver but also removed its
        // subscription.
        Assert.False(hub.IsSubscribed(first));

        hub.Dispose();
        Assert.Equal("", Publish());
        hub.Subscribe(second);
        Assert.Equal("second", Publish());
    }

    [Fact]
    public void AReceiverTypeNarrowsTheSubscriptionAndAForeignOneIsReported()
    {
        var both = new Both();
        hub.Initialize(calls.Add);
        // Both doesn't implement IDisposable, so the hub reports this through the callback given
        // to Initialize and doesn't throw.
        hub.Subscribe(both, 0, typeof(IDisposable));
        Assert.Equal(["Object 'Both' does not inherit 'IDisposable'"], calls);

        hub.Subscribe(both);
        hub.Unsubscribe<string>(both);
        Assert.True(hub.IsSubscribed(both, typeof(Bite)));
        Assert.False(hub.IsSubscribed(both, typeof(string)));
    }

    [Fact]
    public void SubscribingAndPublishingAllocateNothingOnceWarm()
    {
        var (both, bite) = (new Both(), new Bite());
        void Round()
        {
            hub.Subscribe(both);
            hub.PublishMessage(bite);
            hub.Unsubscribe(both);
        }

        // The first round may allocate; the second must not. Receiver and message are made
        // beforehand, so they don't count.
        Round();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Round();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private Listener<T> Listen<T>(string name, int priority = 0)
    {
        var listener = new Listener<T>(name, calls);
        hub.Subscribe(listener, priority);
        return listener;
    }

    private string Publish()
    {
        calls.Clear();
        hub.PublishMessage(new Bite());
        return string.Join(' ', calls);
    }

    private interface ILoud;

    private class Event;

    private sealed class Bite : Event, ILoud;

    private sealed class Both : IMessageReceiver<Bite>, IMessageReceiver<string>
    {
        public MessageAction OnMessageReceived(Bite message, bool consumed) => MessageAction.Ignored;

        public MessageAction OnMessageReceived(string message, bool consumed) => MessageAction.Ignored;
    }

    /// <summary>
    /// Notes its name before it runs the reaction, so names from a nested publish follow its own.
    /// An Answer left unset neither consumes nor blocks.
    /// </summary>
    private sealed class Listener<T>(string name, List<string> calls) : IMessageReceiver<T>, IDestroyable
    {
        public MessageAction Answer { get; set; }
        public Action? Reaction { get; set; }
        public bool IsDestroyed { get; set; }

        public MessageAction OnMessageReceived(T message, bool consumed)
        {
            calls.Add(consumed ? name + "*" : name);
            Reaction?.Invoke();
            return Answer;
        }
    }
}
