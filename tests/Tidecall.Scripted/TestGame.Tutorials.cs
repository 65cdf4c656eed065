using Tidecall.Game.Bundles;
using Tidecall.Game.Shell;

namespace Tidecall.Scripted;

public partial class TestGame
{
    private (GetTutorialsList Get, SetTutorialsList Set)? tutorialsSlot;

    /// <summary>Unless this is set, the list of tutorials is swapped for <see cref="OwnTutorials"/> as soon as it has loaded.</summary>
    public bool WithTutorials { get; init; }

    public TutorialsList OwnTutorials { get; } = new();

    public override void Step(float seconds)
    {
        base.Step(seconds);
        if (WithTutorials)
            return;

        tutorialsSlot ??= Env.Di.TryResolve<GetTutorialsList>() is { } get ? (get, Service<SetTutorialsList>()) : null;
        if (tutorialsSlot is { } slot && slot.Get() is not null)
            slot.Set(OwnTutorials);
    }
}
