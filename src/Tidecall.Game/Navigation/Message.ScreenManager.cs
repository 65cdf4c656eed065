/*
 * Declares the messages that tell of the loading indicator and of pages, popups, overlays and
 * world elements being shown or hidden. Each shown or hidden message can make its own follow-up
 * through NewNextFrame, which carries the first message as its Origin.
 */
using Tidecall.Game.Navigation;

public static partial class Message
{
    public static class ScreenManager
    {
        /// <summary>The loading indicator turned on.</summary>
        public sealed record ElementStartedLoading(object Requestor);

        /// <summary>The loading indicator turned off.</summary>
        public sealed record ElementFinishedLoading(object Requestor);

        public abstract record DependentMessage<T>(T Origin);

        /// <summary>Published in the middle of a navigation; its <see cref="NextFrame"/> follows a frame later.</summary>
        public abstract record SmElementMessage<TElement, TClass>(TElement Element)
            where TElement : SMElement where TClass : SmElementMessage<TElement, TClass>
        {
            /// <summary>
            /// The cast holds because each message below names itself as TClass, as PageShown does;
            /// one that named another message would fail here with an InvalidCastException.
            /// </summary>
            public NextFrame NewNextFrame() => new((TClass)this);

            /// <summary>
            /// Nested in the generic record, so that PageShown.NextFrame and PageHidden.NextFrame
            /// are different types and can be told apart by type alone.
            /// </summary>
            public sealed record NextFrame(TClass Origin) : DependentMessage<TClass>(Origin);
        }

        public sealed record PageShown(SMPage Element) : SmElementMessage<SMPage, PageShown>(Element);

        public sealed record PageHidden(SMPage Element) : SmElementMessage<SMPage, PageHidden>(Element);

        public sealed record PopupShown(SMPopup Element) : SmElementMessage<SMPopup, PopupShown>(Element);

        public sealed record PopupHidden(SMPopup Element) : SmElementMessage<SMPopup, PopupHidden>(Element);

        public sealed record OverlayShown(SMUIOverlay Element) : SmElementMessage<SMUIOverlay, OverlayShown>(Element);

        public sealed record OverlayHidden(SMUIOverlay Element) : SmElementMessage<SMUIOverlay, OverlayHidden>(Element);

        public sealed record WorldShown(SMWorldElement Element) : SmElementMessage<SMWorldElement, WorldShown>(Element);

        public sealed record WorldHidden(SMWorldElement Element) : SmElementMessage<SMWorldElement, WorldHidden>(Element);
    }
}
