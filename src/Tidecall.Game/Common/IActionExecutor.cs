namespace Tidecall.Game.Common;

/// <summary>A step that takes time. Its task ends when the step is done, has failed or was cancelled.</summary>
public interface IActionExecutor
{
    Task Execute(CancellationToken token);
}
