namespace Tidecall.Game.Shell;

/// <summary>Carries the wish to switch characters across a restart of the connected session.</summary>
public interface ICharacterSelectionRedirectionService
{
    bool RedirectionRequested { get; set; }

    /// <summary>How often it was requested since the program's start.</summary>
    int Wishes { get; }

    void RequestRedirection();
}

public sealed class CharacterSelectionRedirectionService : ICharacterSelectionRedirectionService, IInitializable
{
    private readonly SavedProperty<bool> requested = new("CharacterSelectionRedirectionService_RedirectionRequested", false);

    public bool RedirectionRequested
    {
        get => requested.Value;
        set
        {
            requested.Value = value;
            Wishes += value ? 1 : 0;
        }
    }

    public int Wishes { get; private set; }

    public void Initialize() => RedirectionRequested = false;

    public void RequestRedirection()
    {
        RedirectionRequested = true;
        Env.Di.TryResolve<IApplicationConnectedLifecycleManager>()?.DestroyAndRestartLifeCycleTask();
    }
}
