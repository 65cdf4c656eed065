namespace Tidecall.Game.Shell;

public sealed class ScenesList : IData
{
    public string Preloader { get; init; } = nameof(Preloader);

    /// <summary>The connected session.</summary>
    public string Loader { get; init; } = nameof(Loader);

    /// <summary>The interface.</summary>
    public string Main { get; init; } = nameof(Main);

    /// <summary>Stands between the end of one connected session and the next.</summary>
    public string Destructor { get; init; } = nameof(Destructor);

    /// <summary>The sea.</summary>
    public string Boating { get; init; } = nameof(Boating);
}
