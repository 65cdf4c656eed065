using Tidecall.Game.Navigation;

namespace Tidecall.Content;

/// <summary>
/// Makes a screen known to the screen manager. Each record goes into a file of its own, with its template, which the game
/// reads when the screen is first asked for. Pass the element component on the template's root.
/// </summary>
public static class ScreenRecords
{
    internal const string Folder = "Screens";
    internal const string PopupHandler = "Popups", CurtainHandler = "Curtain";

    private static readonly Color Backdrop = Color.Hex(0x061A30, 0.66f);

    /// <param name="transition">
    /// The custom transition of requests that name none, also of those that close a popup over this page; null for no motion.
    /// </param>
    /// <param name="keepLoaded">It keeps its state while it waits, whatever is unloaded.</param>
    /// <param name="isCurtain">It lies over the menus too, which can take their places behind it.</param>
    public static ScreenStateDescription Page(
        this ContentWriter content,
        SMScreenItemName name,
        SMPage template,
        string? transition = Transition.Standard,
        MessageReceiverOption receives = MessageReceiverOption.Always,
        bool isTransparent = false,
        bool waitsLightly = false,
        bool keepLoaded = false,
        bool isCurtain = false,
        SMWorldElement? world = null) => content.ScreenRecord(new ScreenStateDescription
    {
        Name = name,
        MainPageTemplate = isCurtain ? null : template,
        OtherPageTemplates = isCurtain ? [new() { CanvasIdentifier = CurtainHandler, PageTemplate = template }] : [],
        MainWorldElementTemplate = world,
        DefaultTransition = TransitionType.Custom,
        DefaultCustomTransition = transition ?? "",
        ReceiverOption = receives,
        IsTransparent = isTransparent,
        SupportLightWaiting = waitsLightly,
        Volatile = keepLoaded,
    });

    /// <summary>The backdrop is made for it. Its panel must take taps, or they close it.</summary>
    public static PopupDescription Popup(
        this ContentWriter content,
        SMPopupItemName name,
        SMPopup template,
        bool closesOnTapOutside = true,
        Color? backdrop = null,
        MessageReceiverOption receives = MessageReceiverOption.ForegroundOnly) => content.ScreenRecord(new PopupDescription
    {
        Name = name,
        PopupTemplate = template,
        CanvasHandlerIdentifier = PopupHandler,
        Background = PopupDescription.BackgroundType.StandardColored,
        BackgroundColor = backdrop ?? Backdrop,
        DefaultTransition = TransitionType.Custom,
        DefaultCustomTransition = Transition.Standard,
        AutoCloseWhenClickOutside = closesOnTapOutside,
        AutoCloseTransition = TransitionType.Default,
        ReceiverOption = receives,
    });

    /// <param name="takesTaps">Whether the graphics in it that take taps get any; what they leave free always passes taps on.</param>
    public static UIOverlayDescription Overlay(
        this ContentWriter content,
        SMOverlayItemName name,
        SMUIOverlay template,
        OverlayLayer layer,
        bool takesTaps,
        MessageReceiverOption receives = MessageReceiverOption.ForegroundOnly,
        TransitionType transition = TransitionType.Fade) => content.ScreenRecord(new UIOverlayDescription
    {
        Name = name,
        OverlayTemplate = template,
        OverlayHandlerIdentifier = layer.ToString(),
        BlocksRaycasts = takesTaps,
        ReceiverOption = receives,
        DefaultTransition = transition,
    });

    /// <summary>Any record of the screen manager: a state, popup, overlay, transition or context.</summary>
    public static T ScreenRecord<T>(this ContentWriter content, T record) where T : Asset =>
        content.Resource(SMConfigurationData.PathOf(Folder, record), record);
}
