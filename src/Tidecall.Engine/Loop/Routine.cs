/*
 * Runs iterator methods as cooperative routines on the main loop. RoutineRunner.Start takes the
 * first step inside the starting call, and the host then steps the running routines once a frame
 * in Phase.Routines. Each routine keeps a stack of nested iterators and the one value it waits
 * for, and goes on through its steps until one must wait. A routine that ends by itself or fails
 * advances those waiting for it at once.
 */
using System.Collections;

namespace Tidecall.Engine;

/// <summary>
/// A method advanced one step a frame. It may yield null (next frame), a float (seconds of game time), a
/// <c>Func&lt;bool&gt;</c> (until true), another iterator or <see cref="Routine"/>, or a task (a finished one costs no frame).
/// </summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator> calls = new();
    private readonly Action<Exception>? onFailure;
    private List<Routine>? followers;
    private object? awaited;
    /// <summary>
    /// Set when a float is yielded: 0.5f at 10.0 game seconds gives 10.5, so the first step at or
    /// after that resumes.
    /// </summary>
    private double due;
    /// <summary>
    /// The frame of the last advance. It keeps Step from advancing a routine twice in the frame
    /// that started it or in which a routine it awaited ended.
    /// </summary>
    private int frame;

    internal Routine(Component owner, IEnumerator steps, Action<Exception>? onFailure)
    {
        Owner = owner;
        this.onFailure = onFailure;
        calls.Push(steps);
    }

    public bool IsRunning { get; private set; } = true;

    internal Component Owner { get; }

    /// <summary>Leaves the routine where it stands.</summary>
    public void Stop() => IsRunning = false;

    internal void Step()
    {
        if (IsRunning && frame != Clock.Frame && !Owner.IsDestroyed)
            Advance();
    }

    internal void Advance()
    {
        frame = Clock.Frame;
        try
        {
            while (IsRunning && IsAwaitedOver())
            {
                if (calls.Peek().MoveNext())
                {
                    if (!Await(calls.Peek().Current))
                        return;
                }
                else
                {
                    calls.Pop();
                    // The caller's iterator goes on in this same frame. The &= keeps a Stop made
                    // during the step from being undone.
                    IsRunning &= calls.Count > 0;
                }
            }
        }
        catch (Exception failure)
        {
            IsRunning = false;
            // A given handler receives cancellations too; without one they end the routine
            // silently.
            if (onFailure is not null)
                Host.Guard(failure, onFailure);
            else if (failure is not OperationCanceledException)
                PlatformLog.Exception(failure, Owner);
        }

        if (!IsRunning)
            followers?.ForEach(follower => follower.Advance());
    }

    /// <summary>Notes what a step yielded; true when it is worth looking again in this frame.</summary>
    private bool Await(object? yielded)
    {
        awaited = yielded;
        switch (yielded)
        {
            case IEnumerator inner:
                calls.Push(inner);
                awaited = null;
                return true;
            case Routine { IsRunning: true } other:
                (other.followers ??= []).Add(this);
                return false;
            case float seconds:
                due = Clock.Seconds(TimeBase.Scaled) + seconds;
                return false;
            // Looked at again at once, so a condition that already holds costs no frame.
            case Routine or Task or Func<bool>:
                return true;
            case null:
                return false;
            default:
                throw new InvalidOperationException($"A routine cannot wait for a {yielded.GetType().Name}.");
        }
    }

    /// <summary>
    /// A failed or cancelled task throws here, which ends the routine through the catch in Advance.
    /// </summary>
    private bool IsAwaitedOver()
    {
        var over = awaited switch
        {
            float => Clock.Seconds(TimeBase.Scaled) >= due,
            Func<bool> condition => condition(),
            Routine other => !other.IsRunning,
            Task task => task.IsCompleted,
            _ => true,
        };
        if (!over)
            return false;
        (awaited as Task)?.GetAwaiter().GetResult();
        awaited = null;
        return true;
    }
}

internal sealed class RoutineRunner
{
    private readonly List<Routine> running = [];

    public Routine? Start(Component owner, IEnumerator steps, Action<Exception>? onFailure)
    {
        var routine = new Routine(owner, steps, onFailure);
        running.Add(routine);
        routine.Advance();
        return routine.IsRunning ? routine : null;
    }

    public void StopAll(Component owner)
    {
        foreach (var routine in running)
        {
            if (routine.Owner == owner)
                routine.Stop();
        }
    }

    public void Step()
    {
        // Routines started during the pass land behind count and have already taken their first
        // step. Removal waits until the pass is over, so the indexes hold.
        for (int i = 0, count = running.Count; i < count; i++)
            running[i].Step();
        running.RemoveAll(routine => !routine.IsRunning);
    }
}
