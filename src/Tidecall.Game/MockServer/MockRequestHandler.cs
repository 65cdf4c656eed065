using System.Reflection;
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

/// <summary>Answers one type of request: with its reply, with a <see cref="ServerError"/>, or not at all.</summary>
public interface IMockRequestHandler<T> where T : IMessage
{
    IMessage? Handle(T request);
}

/// <summary>Heirs implement <see cref="IMockRequestHandler{T}"/> for each request they answer. What they change is saved.</summary>
public abstract class MockRequestHandler
{
    private MockPlayerStateStorage storage = null!;
    private MockModelFactory modelFactory = null!;
    private ITimeProvider timeProvider = null!;

    protected JsonParserService Json { get; private set; } = null!;
    protected PlayerState Player => storage.State;
    protected MockServerState Server => storage.ServerState;
    protected CharacterState Character => storage.ActiveCharacter;
    protected MockVoyage Voyage => Server.Voyage;
    protected Model Model => modelFactory.GetModel();
    protected DateTime Now => timeProvider.GetTime();

    [Inject]
    public void Construct(
        MockPlayerStateStorage storage, MockModelFactory modelFactory, ITimeProvider timeProvider, JsonParserService json) =>
        (this.storage, this.modelFactory, this.timeProvider, Json) = (storage, modelFactory, timeProvider, json);

    public bool TryHandleRequest(IMessage request, out IMessage? reply)
    {
        reply = null;
        var contract = typeof(IMockRequestHandler<>).MakeGenericType(request.GetType());
        if (!contract.IsInstanceOfType(this))
            return false;

        if (Player.Character is not null)
            Voyage.See(Now, Model.Settings.InactivityAutoReconnectThreshold);
        var handle = contract.GetMethod(nameof(IMockRequestHandler<>.Handle))!;
        reply = (IMessage?)handle.Invoke(this, BindingFlags.DoNotWrapExceptions, null, [request], null);
        storage.Save();
        return true;
    }

    protected static ServerError InvalidArgument(string message) =>
        new() { ErrorCode = ServerError.Types.Code.InvalidArgument, Message = message };

    /// <summary>Whether the event has come round since the last reset.</summary>
    protected bool NeedReset(TimeEvent timeEvent, DateTime lastResetTime)
    {
        if (timeEvent.StartFromCoreHour is { } offset)
            timeEvent.Start = Clock.UtcNow.Date + offset + Model.Settings.CoreTimeUTC;
        if (timeEvent.Period is not { } period)
            return Now > timeEvent.Start && lastResetTime < timeEvent.Start;

        // Rounded down: before today's start, the running period is the one that began yesterday.
        return lastResetTime < timeEvent.Start + period * Math.Floor((Now - timeEvent.Start) / period);
    }
}
