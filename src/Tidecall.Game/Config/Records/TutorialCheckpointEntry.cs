/*
 * Adds no members to those it takes from BaseModelItem.
 */
namespace Tidecall.Game.Config;

public sealed class TutorialCheckpointEntry : BaseModelItem;
