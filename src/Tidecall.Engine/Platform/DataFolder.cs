namespace Tidecall.Engine;

/// <summary>Where the game keeps what must outlast a run.</summary>
public static class DataFolder
{
    public static SafeFolder Files => new(Host.Current.Options.DataFolder);
}
