namespace Tidecall.Core;

public static class ExceptionExtensions
{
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
