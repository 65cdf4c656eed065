namespace Tidecall.Game.Session;

/// <summary>A clock in UTC. In the loader scope and below it, this is the server's clock.</summary>
public interface ITimeProvider
{
    DateTime GetTime();
}
