namespace Tidecall.Game.Meta;

/// <summary>What there is to see at sea.</summary>
public interface ISeaSights
{
    /// <summary>
    /// A battle, from the question for it until its result and its coins have been taken, a portal, or the number of a new stage.
    /// </summary>
    bool IsSeaTaken { get; }

    /// <summary>The same, but neither for a battle that has yet to begin nor in the pause after an answer that was lost.</summary>
    bool IsSeaBusy { get; }

    /// <summary>
    /// The known battle is far ahead, the next will be known before this one has ended, or the server refuses them all, and cards would never
    /// come.
    /// </summary>
    bool HasTimeForCard { get; }

    /// <summary>The player has seen how it ended, and it only waits for its result to be told.</summary>
    StartBattleInfo? FightWithoutResult { get; }
}
