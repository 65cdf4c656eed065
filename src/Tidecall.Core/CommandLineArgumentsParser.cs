/*
 * Walks through the arguments once, finds the member each one names, converts the text and sets it
 * on a new record. A failure is reported and parsing goes on, so the result still holds what could
 * be read.
 */
using System.Globalization;
using System.Reflection;

namespace Tidecall.Core;

/// <summary>Fills a record from options named like its members. A bool is a flag; any other member takes the next argument.</summary>
public static class CommandLineArgumentsParser
{
    private const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    public static bool TryParse<T>(out T result, IReadOnlyList<string>? args = null, Action<string>? printError = null)
        where T : class, new()
    {
        // These arguments start with the program itself, which is skipped like other text that
        // names no member.
        args ??= Environment.GetCommandLineArgs();
        printError ??= text => PlatformLog.Error(text);
        result = new T();
        var succeeded = true;
        for (var i = 0; i < args.Count; i++)
        {
            // Dashes are optional, but upper and lower case must match. Unknown options are passed
            // over without an error.
            if (FindOption(typeof(T), args[i].TrimStart('-')) is not var (type, set))
                continue;

            try
            {
                // This check comes before the index moves, so the step to the value cannot leave
                // the list. The value is taken as it is, so -5 can follow an option.
                if (type != typeof(bool) && i + 1 == args.Count)
                    throw new ArgumentException("The option needs a value.");
                set(result, type == typeof(bool) ? true : Convert.ChangeType(args[++i], type, CultureInfo.InvariantCulture));
            }
            catch (Exception failure)
            {
                printError($"Could not parse command line argument '{args[i]}'. {failure}");
                succeeded = false;
            }
        }

        return succeeded;
    }

    private static (Type Type, Action<object, object> Set)? FindOption(Type record, string name)
    {
        if (record.GetField(name, Members) is { } field)
            return (field.FieldType, field.SetValue);
        return record.GetProperty(name, Members) is { } property ? (property.PropertyType, property.SetValue) : null;
    }
}
