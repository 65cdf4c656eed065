namespace Tidecall.Game.Shell;

/// <summary>Carries the wish to switch characters across a restart of the connected session.</summary>
public interface ICharacterSelectionRedirectionService
{
    bool RedirectionRequested { get; set; }

    void RequestRedirection();
}

public sealed class CharacterSelectionRedirectionService : ICharacterSelectionRedirectionService, IInitializable
{
    private readonly SavedProperty<bool> requested = new("CharacterSelectionRedirectionService_RedirectionRequested", false);

    public bool RedirectionRequested
    {
        get => requested.Value;
        set => requested.Value = value;
    }

    public void Initialize() => RedirectionRequested = false;

    public void RequestRedirection()
    {
        RedirectionRequested = true;
        Env.Di.TryResolve<IApplicationConnectedLifecycleManager>()?.DestroyAndRestartLifeCycleTask();
    }
}
