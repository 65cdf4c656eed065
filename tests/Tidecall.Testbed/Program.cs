/*
 * Runs scenes either for pictures on disk or live in a window, and turns start and scene failures
 * into exit code 1. With a picture path the named scene runs once before a Photographer; otherwise
 * a loop shows the list and the scene chosen there in turn until the window closes.
 */
using Tidecall.Desktop;
using Tidecall.Testbed;

const string Usage = "testbed [SCENE] [--size WxH] [--picture OUT.png [--at SECONDS]]";

try
{
    var options = new WindowOptions(args);
    var name = args.FirstOrDefault() is { } first && !first.StartsWith('-') ? first : null;
    var scene = name is null ? null : TestScene.Find(name);
    // An unknown name fails here, and so does a picture without a scene, which is why scene can't
    // be null in the picture branch.
    if (scene is null && (name is not null || options.Picture is not null || args.Contains("--help")))
        throw new StartFailure($"{Usage}\nThe scenes: {string.Join(", ", TestScene.All().Select(known => known.Name))}.");

    using var screen = options.Picture is null ? null : VirtualScreen.IfNeeded();
    using var window = new GameWindow("Testbed");
    if (options.Picture is { } path)
    {
        using var photographer = new Photographer(path, options.Size ?? Canvas.DesignSize, options.Seconds("--at"));
        scene!.Run(photographer);
        return 0;
    }

    window.Show(options.Size);
    using var spectator = new Spectator(window);
    while (!window.IsClosing)
    {
        var shown = scene ?? new SceneList();
        shown.Run(spectator);
        // After an ordinary scene the cast gives null, so the list comes next.
        scene = (shown as SceneList)?.Choice;
    }

    return 0;
}
catch (Exception failure) when (failure is StartFailure or SceneFailure)
{
    Console.Error.WriteLine($"{failure.Message}\n{failure.InnerException?.StackTrace}".TrimEnd());
    return 1;
}
