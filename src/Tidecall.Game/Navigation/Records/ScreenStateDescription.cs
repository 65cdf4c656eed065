/*
 * Describes a state by the pages and world elements it is made of and by how it behaves in the
 * stack and while waiting. The lists default to empty and the main templates may be null.
 */
namespace Tidecall.Game.Navigation;

public sealed class ScreenStateDescription() : StackItemDescription(MessageReceiverOption.Always)
{
    public SMPage? MainPageTemplate { get; init; }

    public PageDefinition[] OtherPageTemplates { get; init; } = [];

    public SMWorldElement? MainWorldElementTemplate { get; init; }

    public WorldElementDefinition[] OtherWorldElementTemplates { get; init; } = [];

    /// <summary>
    /// False by default, which makes the state opaque: with B above A, only B is visible, while a
    /// transparent B leaves A visible too.
    /// </summary>
    public bool IsTransparent { get; init; }

    /// <summary>While it waits, its pages are not drawn but stay active.</summary>
    public bool SupportLightWaiting { get; init; }

    /// <summary>Unloading passes it over.</summary>
    public bool Volatile { get; init; }

    public string[] UsesContexts { get; init; } = [];

    public sealed class PageDefinition : IData
    {
        public string CanvasIdentifier { get; init; } = "";
        public SMPage PageTemplate { get; init; } = null!;
    }

    public sealed class WorldElementDefinition : IData
    {
        public string WorldIdentifier { get; init; } = "";
        public SMWorldElement WorldElementTemplate { get; init; } = null!;
    }
}
