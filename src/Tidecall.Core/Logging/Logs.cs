/*
 * Logs for static callers: Logger.Log drops messages below its Level, finds the caller's
 * LogSettingsAttribute and hands both to ActiveLogger. RuntimeLogger, the default, puts the tag
 * before the text and writes to PlatformLog. Level and ActiveLogger are static, so a change
 * affects every caller.
 */
using System.Reflection;

namespace Tidecall.Core;

/// <summary>Gives a class, or every class that implements an interface, its tag in <see cref="Logs.Logger"/>.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface)]
public sealed class LogSettingsAttribute(string? tag = null, string? color = null) : Attribute
{
    public string? Tag { get; } = tag;
    public string? Color { get; } = color;
}

/// <summary>The small static logger of code that is given no services: attribution, analytics and conditional events.</summary>
public static class Logs
{
    public enum Level { Verbose, Info, Warning, Error }

    public interface ILogger
    {
        void Log(Level level, LogSettingsAttribute settings, string message);
    }

    public static class Logger
    {
        private static readonly LogSettingsAttribute Untagged = new();

        public static ILogger ActiveLogger { get; set; } = new RuntimeLogger();

        /// <summary>
        /// Starts as Verbose, the lowest value, so nothing is dropped until it is raised.
        /// </summary>
        public static Level Level { get; set; }

        public static void Log(object caller, string message) => Log(caller, Level.Info, message);

        public static void LogInfo(object caller, string message) => Log(caller, Level.Info, message);

        public static void LogVerbose(object caller, string message) => Log(caller, Level.Verbose, message);

        public static void LogError(object caller, string message) => Log(caller, Level.Error, message);

        /// <param name="caller">An object or a type.</param>
        public static void Log(object caller, Level level, string message)
        {
            // The level is checked first, which spares dropped messages the reflection. A static
            // class, having no instance, can pass its typeof as the caller.
            if (level >= Level)
                ActiveLogger.Log(level, SettingsOf(caller as Type ?? caller.GetType()), message);
        }

        /// <summary>
        /// The type comes before its interfaces, so its own attribute wins, and so does one
        /// inherited from a base class. Among several tagged interfaces the first that reflection
        /// lists is taken.
        /// </summary>
        private static LogSettingsAttribute SettingsOf(Type type) => type.GetInterfaces().Prepend(type)
            .SelectMany(each => each.GetCustomAttributes<LogSettingsAttribute>())
            .FirstOrDefault(Untagged);
    }

    public sealed class RuntimeLogger : ILogger
    {
        public void Log(Level level, LogSettingsAttribute settings, string message)
        {
            var kind = level switch
            {
                Level.Verbose or Level.Info => LogKind.Log,
                Level.Warning => LogKind.Warning,
                Level.Error => LogKind.Error,
                _ => throw new ArgumentOutOfRangeException(nameof(level), level, null),
            };
            // With the tag "Ads", "ready" is written as "[Ads] → ready"; a missing or blank tag
            // leaves the message as it is.
            PlatformLog.Write(kind, string.IsNullOrWhiteSpace(settings.Tag) ? message : $"[{settings.Tag}] → {message}");
        }
    }
}
