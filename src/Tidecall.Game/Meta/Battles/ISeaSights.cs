namespace Tidecall.Game.Meta;

/// <summary>What there is to see at sea.</summary>
public interface ISeaSights
{
    /// <summary>
    /// A battle, from the server's word of it until its result and its coins have been taken, a portal, or the number of a new stage.
    /// </summary>
    bool IsSeaTaken { get; }

    /// <summary>By a battle alone, and of that nothing is to be seen yet.</summary>
    bool IsFightAhead { get; }
}
