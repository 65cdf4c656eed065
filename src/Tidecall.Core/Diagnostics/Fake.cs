namespace Tidecall.Core;

/// <summary>Build switches for development features. A build with <c>-p:DefineConstants=CHEATS</c> turns the cheats on.</summary>
public static class Fake
{
#if CHEATS
    public static bool CheatsEnabled => true;
#else
    public static bool CheatsEnabled => false;
#endif

    public static bool IsEditor => false;

    public static bool AssertionThrowsException => false;
}
