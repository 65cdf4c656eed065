/*
 * Turns names written in annotations into delegates on one type, bound to one caller. The lookup
 * and the check of the shape happen once, when the delegate is made, and a mismatch is logged at
 * that point. With a null caller only static members can be run or read.
 */
using System.Reflection;

namespace Tidecall.Game.DevTools;

/// <summary>Finds what annotations name. A member of the wrong shape gives the fallback, a missing one null; both are logged.</summary>
internal sealed class NamedMembers(Type type, object? caller)
{
    private const BindingFlags AllMembers = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>
    /// An exception thrown by the member arrives as itself and not inside a
    /// TargetInvocationException, so the caller sees the real error.
    /// </summary>
    public object? Call(MethodInfo method, params object?[] arguments) =>
        method.Invoke(caller, BindingFlags.DoNotWrapExceptions, binder: null, arguments, culture: null);

    public Func<T>? GetFunction<T>(string? name, Func<T> fallback)
    {
        if (string.IsNullOrEmpty(name))
            return fallback;

        // Methods are tried first, then property getters, then fields. No name at all is no error
        // and gives the fallback unlogged.
        if ((type.GetMethod(name, AllMembers) ?? type.GetProperty(name, AllMembers)?.GetMethod) is { } method)
        {
            return !method.ReturnType.IsAssignableTo(typeof(T)) ? Refuse(WrongType<T>(name), fallback)
                : method.GetParameters() is not [] ? Refuse($"No parameters are expected for member '{name}'", fallback)
                : () => (T)Call(method)!;
        }

        if (type.GetField(name, AllMembers) is { } field)
        {
            if (field.FieldType.IsAssignableTo(typeof(T)))
                return () => (T)field.GetValue(caller)!;
            PlatformLog.Error(WrongType<T>(name));
        }

        return Refuse<Func<T>>(NotFound(name), null);
    }

    /// <summary>
    /// Stricter than the other overload: only methods count, and both types must match exactly, so
    /// a string parameter is refused where object is expected.
    /// </summary>
    public Func<TIn, TOut>? GetFunction<TIn, TOut>(string name, Func<TIn, TOut> fallback) =>
        type.GetMethod(name, AllMembers) is not { } method ? Refuse<Func<TIn, TOut>>(NotFound(name), null)
        : method.ReturnType != typeof(TOut) ? Refuse(WrongType<TOut>(name), fallback)
        : method.GetParameters() is not [var parameter] ? Refuse($"Only parameter is expected for member '{name}'", fallback)
        : parameter.ParameterType != typeof(TIn) ? Refuse($"Parameter[0] is not '{typeof(TIn)}'", fallback)
        : argument => (TOut)Call(method, [argument])!;

    private static string WrongType<T>(string name) => $"Return type '{typeof(T)}' is expected for member '{name}'";

    private static string NotFound(string name) => $"Specified member '{name}' was not found";

    /// <summary>
    /// Logs and returns in one expression, which lets the checks above be chained.
    /// </summary>
    private static T? Refuse<T>(string complaint, T? instead)
    {
        PlatformLog.Error(complaint);
        return instead;
    }
}
