namespace Tidecall.Game.Meta;

/// <summary>What there is to see at sea.</summary>
public interface ISeaSights
{
    /// <summary>
    /// A battle, from the question for it until its result and its coins have been taken, a portal, or the number of a new stage.
    /// </summary>
    bool IsSeaTaken { get; }

    /// <summary>The same, but for a battle that is known and has yet to begin.</summary>
    bool IsSeaBusy { get; }

    /// <summary>The player has seen how it ended, and it only waits for its result to be told.</summary>
    StartBattleInfo? FightWithoutResult { get; }
}
