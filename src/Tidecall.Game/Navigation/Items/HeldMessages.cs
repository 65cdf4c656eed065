namespace Tidecall.Game.Navigation;

/// <summary>A screen message that is news for a moment only: it is dropped when its receiver can't take it at once.</summary>
public interface IPassingMessage;

/// <summary>A screen message that makes some of those pointless which still wait for the same receiver.</summary>
public interface ISupersedingMessage
{
    bool Supersedes(object earlier);
}
