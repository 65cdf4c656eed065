namespace Tidecall.Game.Navigation;

/// <summary>An element of something that stands in the screen stack: a state or a popup.</summary>
public abstract class SMStackElement : SMElement
{
    public bool IsInForeground { get; internal set; }

    /// <summary>Introduces the pages and world elements of one state to each other, once all of them were created.</summary>
    public virtual void OnCrossReference(
        SMPage? mainPageInstance,
        ActiveScreenState.PageInstanceDefinition[] otherPageInstances,
        SMWorldElement? mainWorldElementInstance,
        ActiveScreenState.WorldElementInstanceDefinition[] otherWorldElementInstances)
    {
    }

    /// <summary>
    /// Going back calls it twice: first with the argument stored in the stack (<paramref name="isCachedArgument"/> and
    /// <paramref name="goingForward"/> both true), then with the request's own.
    /// </summary>
    public virtual void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        if (goingForward && !isCachedArgument)
            OnOpened(argument);
    }

    /// <summary>A new visit, and not the way back to an earlier one.</summary>
    public virtual void OnOpened(object? argument) { }
}

public abstract class SMCanvasElement : SMStackElement;
