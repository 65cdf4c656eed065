using Tidecall.Game.Audio;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.BattleActions;

/// <summary>A step written as a function, which finds the game's services here. They are looked up when it asks for them.</summary>
public sealed class GenericActionExecutor(Func<GenericActionExecutor, CancellationToken, Task> action) : IActionExecutor
{
    [Inject] public IResolver Di { get; private set; } = null!;

    public PlayerState Player => Di.Resolve<PlayerState>();
    public IMessageHub MessageHub => Di.Resolve<IMessageHub>();
    public ScreenManager ScreenManager => Di.Resolve<ScreenManager>();
    public Model Model => Di.Resolve<Model>();
    public Logger Logger => Di.Resolve<Logger>();
    public CompositeBlocker Blocker => Di.Resolve<CompositeBlocker>();
    public ILocalizationService LocalizationService => Di.Resolve<ILocalizationService>();
    public AudioService AudioService => Di.Resolve<AudioService>();

    public Task Execute(CancellationToken token) => action(this, token);
}
