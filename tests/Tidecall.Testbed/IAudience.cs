namespace Tidecall.Testbed;

/// <summary>Who watches a scene.</summary>
public interface IAudience
{
    void OnHost(TestHost host) { }

    void OnStep(string name) { }

    void OnPicture(TestHost host, string name) { }

    void OnFailure() { }

    /// <summary>The steps are over; the host still runs.</summary>
    void OnEnd(TestHost host) => host.Frames();
}

/// <summary>Nothing is drawn.</summary>
public sealed class Nobody : IAudience;
