namespace Tidecall.Game.Localization;

/// <summary>Changes of case. "title" leaves all but the first letter alone; "phrase" lowers them.</summary>
public sealed class TextFormatter(ILocalizationService localizationService)
{
    public void RegisterAll()
    {
        Register("upper", text => text.ToUpperInvariant());
        Register("lower", text => text.ToLowerInvariant());
        Register("title", text => char.ToUpperInvariant(text[0]) + text[1..]);
        Register("phrase", text => char.ToUpperInvariant(text[0]) + text[1..].ToLowerInvariant());
    }

    private void Register(string format, Func<string, string> change) =>
        localizationService.RegisterFormatter(format, (_, arg) => arg.ToString() is { Length: > 0 } text ? change(text) : "");
}
