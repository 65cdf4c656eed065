using Google.Protobuf;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Meta;

/// <summary>Holds or changes a piece of the player's state. It starts in two phases, the higher priority first.</summary>
public interface IStateService
{
    int ExecutionPriority { get; }

    /// <summary>The player's record has arrived; no character is active yet.</summary>
    void Init(PlayerState player);

    /// <summary>A character has become active.</summary>
    void OnReady();
}

/// <summary>What every state service needs.</summary>
public sealed record StateServiceContext(
    Model Model,
    IConnectionManager Connection,
    IMessageHub MessageHub,
    Logger Logger,
    IClientDataStorage Storage,
    GetMainScopeCancellationToken GetToken,
    JsonParserService Json,
    ITimeProvider TimeProvider);

public abstract class BaseStateService(StateServiceContext context) : IStateService
{
    protected static readonly TimeSpan BriefWait = TimeSpan.FromSeconds(3);

    public bool IsReady { get; private set; }

    public virtual int ExecutionPriority => 0;

    protected PlayerState Player { get; private set; } = null!;

    protected bool HasCharacter => Player?.Character is not null;

    /// <summary>Null until a character is selected.</summary>
    protected CharacterState Character => Player?.Character!;

    protected Model Model => context.Model;

    protected IConnectionManager Connection => context.Connection;

    protected IMessageHub MessageHub => context.MessageHub;

    protected Logger Logger => context.Logger;

    /// <summary>The active character's values, mirrored on the server.</summary>
    protected IClientDataStorage Storage => context.Storage;

    protected JsonParserService Json => context.Json;

    /// <summary>Cancelled when the connected session ends.</summary>
    protected CancellationToken Token => context.GetToken();

    protected DateTime ServerTime => context.TimeProvider.GetTime();

    public virtual void Init(PlayerState player) => Player = player;

    public virtual void OnReady() => IsReady = true;

    /// <summary>Null when the server refuses; the session's error handling tells the player.</summary>
    protected Task<T?> Request<T>(IMessage request) where T : class, IMessage => Connection.SendRequestAsync<T>(request, Token);

    /// <summary>For answers without which a hero can sail, so that no silent service holds anybody in harbour.</summary>
    protected Task AwaitBriefly(Task answer) => answer.Briefly(BriefWait, Token);

    /// <inheritdoc cref="IConnectionManager.SendInBackgroundAsync"/>
    protected Task<T?> RequestInBackground<T>(IMessage request) where T : class, IMessage =>
        Connection.SendInBackgroundAsync<T>(request, Token);
}
