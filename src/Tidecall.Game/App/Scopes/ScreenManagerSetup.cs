using Tidecall.Game.Navigation;

namespace Tidecall.Game.App;

/// <summary>Makes the main scene's screen manager ready for the game.</summary>
public static class ScreenManagerSetup
{
    private const float AnimationSeconds = 0.2f;

    /// <param name="injector">Gives the resolver for new screens, which changes when the sea is loaded.</param>
    public static ScreenManager? Create(Func<IResolver> injector, CompositeBlocker blocker)
    {
        if (ScreenManager.Instance is not { } manager)
            return null;

        // Screens outlive the sea, which every team change replaces.
        var resolver = new ForwardingResolver(injector);
        manager.OnElementInstantiated += element => resolver.InjectTree(element.Object);
        manager.OnContextClassInstantiated += instance => resolver.Inject(instance);
        manager.OnContextTemplateInstantiated += root => resolver.InjectTree(root);

        var settings = new ScreenManagerSettings().SetInteractivityCallback(BlockWhileNothingIsInteractable(blocker));
        foreach (var transition in Scenes.FindAll<OverlayTextureTransition>())
            settings.SetCustomTransition(transition.Object.Name, () => transition);
        manager.SetSettings(settings);
        return manager.SetAnimationsDurations(AnimationSeconds);
    }

    // Overlays don't count: some are always shown, and the block would never take hold.
    private static CustomInteractivityBehaviour BlockWhileNothingIsInteractable(CompositeBlocker blocker)
    {
        var screenUnblock = new Lock();
        return new CustomInteractivityBehaviour(Update, callbackOverlay: null, modifyCanvasInteractivity: false);

        void Update(ActiveItem item, bool interactable)
        {
            screenUnblock.ToggleLock(item, interactable);
            blocker.ToggleLock(screenUnblock, !screenUnblock.Locked);
        }
    }
}
