/*
 * Holds messages about a saved checkpoint and a step's start or finish, the latter two naming step
 * and chain.
 */
using Tidecall.Game.Conditions;

public static partial class Message
{
    public static class Tutorial
    {
        public sealed record CheckpointSaved(string CheckpointId);

        public sealed record StepStarted(GenericConditionalEvent Step, ConditionalEventChain Tutorial);

        public sealed record StepFinished(GenericConditionalEvent Step, ConditionalEventChain Tutorial);
    }
}
