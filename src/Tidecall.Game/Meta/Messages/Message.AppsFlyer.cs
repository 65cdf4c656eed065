/*
 * Declares messages as records: those without parameters only mark a moment, while CustomEvent
 * carries a text and IapCompletion a product.
 */
using Tidecall.Game.Meta;

public static partial class Message
{
    public static partial class AppsFlyer
    {
        public sealed record Register;

        public sealed record Login;

        public sealed record CustomEvent(string Event);

        public sealed record TutorialStart;

        public sealed record TutorialCompletion;

        public sealed record IapCompletion(StoreProduct Product);
    }
}
