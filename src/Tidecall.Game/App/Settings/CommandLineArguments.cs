namespace Tidecall.Game.App;

/// <summary>The options of the command line; each property is spelled as its option is.</summary>
public sealed class CommandLineArguments
{
    public string? authtoken { get; set; }

    public bool newplayer { get; set; }

    public static CommandLineArguments Parse(Logger logger)
    {
        void PrintError(string text) => logger.LogRelease(LogLevel.Error, text);

        if (!CommandLineArgumentsParser.TryParse(out CommandLineArguments parsed, Device.Current.Arguments, PrintError))
            logger.LogRelease(LogLevel.Assert, "Could not parse command line arguments");
        return parsed;
    }
}
