/*
 * Compares publishing a message through the hub to eight receivers with calling the same receivers
 * in a loop. Both sides go through the interface and reuse one message.
 */
namespace Tidecall.Bench;

public sealed class HubBenchmark : IBenchmark
{
    public string Name => "hub";

    public void Run()
    {
        var hub = new MessageHub();
        var bite = new Bite();
        var anglers = Enumerable.Range(0, 8).Select(_ => (IMessageReceiver<Bite>)new Angler()).ToArray();
        foreach (var angler in anglers)
            hub.Subscribe(angler);

        Measure.Compare("Publishing to 8 receivers, against calling them in a loop", 200_000, () => hub.PublishMessage(bite), () =>
        {
            foreach (var angler in anglers)
                angler.OnMessageReceived(bite, false);
        });
    }

    private sealed class Bite;

    private sealed class Angler : IMessageReceiver<Bite>
    {
        private int bites;

        /// <summary>
        /// Returns Ignored until the counter wraps past int.MaxValue. Tying the answer to the count
        /// gives the call a little real work.
        /// </summary>
        public MessageAction OnMessageReceived(Bite message, bool consumed) => ++bites < 0 ? MessageAction.Consumed : MessageAction.Ignored;
    }
}
