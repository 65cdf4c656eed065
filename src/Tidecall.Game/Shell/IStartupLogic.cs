namespace Tidecall.Game.Shell;

/// <summary>A step on the way to the title screen. The start-up page makes and injects one of every class that implements this.</summary>
public interface IStartupLogic
{
    /// <summary>Higher runs first.</summary>
    int Priority { get; }

    /// <summary>True while the step still has to run.</summary>
    bool HasTriggerCondition { get; }

    /// <summary>Unless the step is awaitable, the walk ends here and begins anew when the page is in front again.</summary>
    void Trigger();
}

public interface IStartupLogicAwaitable : IStartupLogic
{
    Task WaitForCompletion();
}
