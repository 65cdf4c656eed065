/*
 * Loads the player's record and starts the state services with it. LoadContent fetches the record,
 * waits for the model and gives the parsed state to the initialize delegate. SetState stores a
 * state and runs Init on the services; InitCharacterState sets the character and runs OnReady.
 * SetState must come first, since the second step writes into State.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

public interface IPlayerService
{
    /// <summary>Null until the content has loaded.</summary>
    PlayerState State { get; }

    void SetState(PlayerState state);
}

/// <summary>Fetches the player's record after the login and takes the state services through their two phases.</summary>
public sealed class PlayerService(
    IReadOnlyList<IStateService> stateServices, InitializePlayerState initialize, IMessageHub messageHub, Logger logger, Model model)
    : IPlayerService, IContentLoaderModule
{
    public PlayerState State { get; private set; } = null!;

    /// <summary>
    /// Highest priority first in both phases; services of equal priority keep their order in the
    /// list.
    /// </summary>
    private IEnumerable<IStateService> InOrder => stateServices.OrderByDescending(service => service.ExecutionPriority);

    public void Setup(ConnectionConfig config, Ondrel? discovery, LoginReply loginReply)
    {
    }

    public async Task<bool> LoadContent(IConnectionManager connection, Manifest manifest, Ondrel? discovery, CancellationToken cancellation)
    {
        try
        {
            var reply = await Ask();

            // Nothing leads back from the creation of a first hero, so nobody is sent there by one wrong answer.
            if (reply.CharacterSummaries.Count == 0)
                reply = await Ask();
            // Parse takes the model, so the reply has to wait until that is ready.
            await Wait.Until(() => model.IsReady, cancellation);
            initialize(reply.Parse(model) ?? throw new InvalidDataException("The player has no id"));
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // Cancellation passes through to the caller; other failures are logged and become
            // false.
            PlatformLog.Error(failure.ToString());
            return false;
        }

        async Task<GetPlayerReply> Ask() => await connection.SendRequestAsync<GetPlayerReply>(new GetPlayerRequest(), cancellation)
            ?? throw new InvalidDataException("The server sent no player");
    }

    public bool ClearSavedData() => true;

    public void SetState(PlayerState state)
    {
        logger.LogRelease(LogLevel.Log, $"PlayerService.SetState({state.Id}). PlayerId={state.Id}");
        // Assigned before Init, so a service that reads State there finds the new one. The message
        // follows once all have run.
        State = state;
        InOrder.ForEach(service => service.Init(state));
        messageHub.PublishMessage(new Message.State.PlayerInitialized());
    }

    public void InitCharacterState(CharacterState character)
    {
        // The character must be in place before OnReady, the phase in which services may rely on
        // it.
        State.Character = character;
        InOrder.ForEach(service => service.OnReady());
        messageHub.PublishMessage(new Message.State.CharacterInitialized());
    }
}
