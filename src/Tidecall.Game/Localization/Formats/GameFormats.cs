namespace Tidecall.Game.Localization;

public static class GameFormats
{
    /// <summary>Registers every format that the game's texts use. Initialising the service forgets them, so this comes after it.</summary>
    public static void RegisterGameFormats(this ILocalizationService service, Logger logger)
    {
        new TimeFormatter(service).RegisterAll();
        new NumberFormatter(service).RegisterAll();
        new TextFormatter(service).RegisterAll();
        new TcNumberFormatter(service, logger).RegisterAll();
        new InlineImageFormatter(service).RegisterAll();
    }
}
