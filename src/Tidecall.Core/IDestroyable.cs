using System.Diagnostics.CodeAnalysis;

namespace Tidecall.Core;

/// <summary>Something that can be destroyed while references to it remain; from then on it counts as missing.</summary>
public interface IDestroyable
{
    bool IsDestroyed { get; }
}

public static class Destroyable
{
    /// <summary>Neither null nor destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this IDestroyable? thing) => thing is { IsDestroyed: false };

    public static bool IsMissing([NotNullWhen(false)] object? thing) => thing is null or IDestroyable { IsDestroyed: true };
}
