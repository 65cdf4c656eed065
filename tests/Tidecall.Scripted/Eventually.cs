using System.Runtime.CompilerServices;

namespace Tidecall.Testing;

public static class Eventually
{
    /// <summary>Waits, in real time, for what other threads bring about.</summary>
    public static void True(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        if (!SpinWait.SpinUntil(condition, TimeSpan.FromSeconds(10)))
            throw new TimeoutException($"Waited in vain until {what}.");
    }
}
