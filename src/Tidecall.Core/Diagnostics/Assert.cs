namespace Tidecall.Core;

/// <summary>Reports a broken assumption as an error and goes on, unless the application's configuration asks for exceptions.</summary>
public static class Assert
{
    public static bool? OverrideThrowExceptions { get; set; }

    public static void That(bool condition, string errorMessage)
    {
        if (!condition)
            Fail(errorMessage);
    }

    public static void Fail(string errorMessage)
    {
        var text = "Assertion failed: " + errorMessage;
        if (!(OverrideThrowExceptions ?? Fake.AssertionThrowsException))
        {
            PlatformLog.Error(text);
            return;
        }

        var failure = new Exception(text);
        PlatformLog.Exception(failure);
        throw failure;
    }
}
