/*
 * Registers "icon" and "image" with one shared method that builds the tag from the first one or
 * two parts of the value.
 */
namespace Tidecall.Game.Localization;

/// <summary>Turns "name" or "sheet@name" into the tag with which a label shows that sprite.</summary>
public sealed class InlineImageFormatter(ILocalizationService localizationService)
{
    public const char Divider = '@';
    public const string FormatIcon = "icon", FormatImage = "image";

    public void RegisterAll()
    {
        localizationService.RegisterFormatter(FormatIcon, DoFormat);
        localizationService.RegisterFormatter(FormatImage, DoFormat);
    }

    private static string DoFormat(string format, object arg) => $"{arg}".Split(Divider, StringSplitOptions.RemoveEmptyEntries) switch
    {
        [var name] => $"<sprite name=\"{name}\">",
        [var sheet, var name, ..] => $"<sprite=\"{sheet}\" name=\"{name}\">",
        _ => throw new FormatException("It names no sprite."),
    };
}
