using System.Collections;

namespace Tidecall.Engine;

/// <summary>
/// A behaviour on a <see cref="SceneObject"/>. Its life: built, injected, created (when its object is first active), enabled,
/// started (before its first update), updated, disabled, destroyed. Its public <c>init</c> properties are its authored data.
/// </summary>
public abstract class Component : IDestroyable
{
    private bool enabled = true;
    private bool isRunning, isFinished, hasRoutines;
    private CancellationTokenSource? lifetime;

    /// <summary>The object that carries it; null only while an object initialiser is still at work.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>The carrying object of a component of the interface.</summary>
    public UiRect UiRect => (UiRect)Object;

    /// <summary>The component's own switch. Off ends its updates; its routines and flows go on.</summary>
    [Authored]
    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            Refresh();
        }
    }

    public bool IsActiveAndEnabled => enabled && !IsDestroyed && Object is { IsLive: true };

    public bool IsDestroyed { get; private set; }

    public bool IsCreated => CreationOrder > 0;

    /// <summary>Cancelled when the component is destroyed.</summary>
    public CancellationToken DestroyToken => isFinished ? new CancellationToken(true) : (lifetime ??= new()).Token;

    internal bool IsStarted { get; private set; }

    internal bool IsInjected { get; set; }

    internal long CreationOrder { get; private set; }

    /// <summary>Missing from now on; "disabled" and "destroyed" follow at the end of the frame. The object stays.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        Object.Detach(this);
        Doom();
    }

    public void DestroyNow()
    {
        Destroy();
        Finish();
    }

    /// <summary>
    /// Runs the first step at once; null when the routine ends there, or the object is switched off. It ends with the
    /// component and whenever the object is switched off. A failure goes to <paramref name="onFailure"/>, else to the log.
    /// </summary>
    public Routine? StartRoutine(IEnumerator steps, Action<Exception>? onFailure = null)
    {
        if (IsDestroyed || !Object.ActiveInHierarchy)
            return null;
        hasRoutines = true;
        return Host.Current.Routines.Start(this, steps, onFailure);
    }

    public void StopAllRoutines()
    {
        if (hasRoutines)
            Host.Current.Routines.StopAll(this);
        hasRoutines = false;
    }

    public override string ToString() => $"{Object?.Name} ({GetType().Name})";

    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    protected virtual void OnStarted() { }

    protected internal virtual void OnUpdate() { }

    protected internal virtual void OnLateUpdate() { }

    protected virtual void OnDisabled() { }

    protected virtual void OnDestroyed() { }

    protected internal virtual void OnFocusChanged(bool hasFocus) { }

    protected internal virtual void OnPauseChanged(bool paused) { }

    /// <summary>The size or pivot of its rectangle changed. Only created components hear this and the two below.</summary>
    protected internal virtual void OnResized() { }

    /// <summary>A child came, went, moved among its siblings or was switched.</summary>
    protected internal virtual void OnChildrenChanged() { }

    /// <summary>Its object, or one above it, has a new parent.</summary>
    protected internal virtual void OnParentChanged() { }

    internal void CreateOnce()
    {
        if (IsCreated || IsDestroyed || !Object.IsLive)
            return;
        CreationOrder = Host.Current.Life.NextCreationOrder();
        Host.Guard(this, self => self.OnCreated());
    }

    internal void StartOnce()
    {
        if (IsStarted || !IsActiveAndEnabled)
            return;
        IsStarted = true;
        Host.Guard(this, self => self.OnStarted());
    }

    /// <summary>Gives "enabled" or "disabled" if the switches ask for it.</summary>
    internal void Refresh()
    {
        if (IsCreated && !IsDestroyed)
            SetRunning(IsActiveAndEnabled);
    }

    internal void Doom()
    {
        IsDestroyed = true;
        if (Object.Scene is not null)
            Host.Current.Life.Doom(this);
    }

    internal void Finish()
    {
        if (isFinished)
            return;
        isFinished = true;
        StopAllRoutines();
        SetRunning(false);
        if (lifetime is not null)
            Host.Guard(lifetime.Cancel);
        if (IsCreated)
            Host.Guard(this, self => self.OnDestroyed());
    }

    private void SetRunning(bool running)
    {
        if (isRunning == running)
            return;
        isRunning = running;
        Host.Current.HierarchyVersion++;
        if (running)
        {
            Host.Current.Life.Enable(this);
            Host.Guard(this, self => self.OnEnabled());
        }
        else
        {
            Host.Current.Life.Disable(this);
            Host.Guard(this, self => self.OnDisabled());
        }
    }
}
