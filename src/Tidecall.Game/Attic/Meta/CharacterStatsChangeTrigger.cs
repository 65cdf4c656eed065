/*
 * Binds the generic message trigger to CharacterStatsChanged and adds nothing else.
 */
using Tidecall.Game.Conditions;

namespace Tidecall.Game.Attic;

public sealed class CharacterStatsChangeTrigger : MessageTrigger<Message.State.CharacterStatsChanged>;
