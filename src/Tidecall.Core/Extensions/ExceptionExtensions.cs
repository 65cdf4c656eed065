using System.Runtime.CompilerServices;

namespace Tidecall.Core;

public static class ExceptionExtensions
{
    extension(InvalidDataException)
    {
        /// <summary>The condition's own text is the message.</summary>
        public static void ThrowIf(bool condition, [CallerArgumentExpression(nameof(condition))] string text = "")
        {
            if (condition)
                throw new InvalidDataException($"It breaks a limit: {text}.");
        }
    }

    /// <summary>Type, message, stack trace and inner failures as one text for the log.</summary>
    public static string Log(this Exception? failure)
    {
        if (failure is null)
            return "NULL";

        var message = failure.Message.IsNullOrEmpty() ? "" : $", Message: '{failure.Message}'";
        var stack = failure.StackTrace.IsNullOrEmpty() ? "" : $", StackTrace:\n'{failure.StackTrace}'\n";
        var inner = failure.InnerException is null ? "" : $", inner exception: [{failure.InnerException.Log()}]";
        return failure.GetType().FullName + message + stack + inner;
    }
}
