namespace Tidecall.Game.Shell;

/// <summary>A clock in UTC. In the loader scope and below it, this is the server's clock.</summary>
public interface ITimeProvider
{
    /// <summary>A difference this large is no drift: the computer slept, or a clock was set.</summary>
    static readonly TimeSpan Jump = TimeSpan.FromSeconds(15);

    DateTime GetTime();
}
