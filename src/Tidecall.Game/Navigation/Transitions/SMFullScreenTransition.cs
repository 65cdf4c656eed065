namespace Tidecall.Game.Navigation;

/// <summary>A full-screen transition in the form of a template, for a record to name.</summary>
public class SMFullScreenTransition : Component, ISMFullScreenTransition
{
    public bool InUse { get; set; }

    public float DefaultDuration { get; set; }

    public bool HideOldStateBeforeBackwardTransition { get; init; }

    public virtual void OnCreation(string myName) { }

    public virtual void OnTransitionStarted() { }

    public virtual bool BeforeTransitionActs(int iteration) => true;

    public virtual void OnAnimation(float normTime, bool forward) { }

    public virtual bool AfterTransitionActs(int iteration) => true;

    public virtual void OnTransitionEnded() { }

    public virtual void OnDestruction() { }
}
