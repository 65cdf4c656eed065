namespace Tidecall.Game.Navigation;

/// <summary>Covers the screen while a navigation changes what lies under it.</summary>
public interface ISMFullScreenTransition
{
    bool InUse { get; set; }

    float DefaultDuration { get; set; }

    /// <summary>Going back, the item that is left waits before the animation instead of after it.</summary>
    bool HideOldStateBeforeBackwardTransition { get; }

    void OnCreation(string myName);

    void OnTransitionStarted();

    /// <summary>Asked once a frame; the navigation begins its work when the answer is true.</summary>
    bool BeforeTransitionActs(int iteration);

    void OnAnimation(float normTime, bool forward);

    /// <summary>Asked once a frame after the work; true ends the transition.</summary>
    bool AfterTransitionActs(int iteration);

    void OnTransitionEnded();

    void OnDestruction();
}
