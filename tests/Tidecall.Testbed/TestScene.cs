namespace Tidecall.Testbed;

/// <summary>
/// Something to look at, played as named steps on a hand-stepped host. The same scene runs without a window as a test, writes
/// pictures, and plays live for a person. Every class that derives from this one is found by itself.
/// </summary>
public abstract class TestScene
{
    private IAudience audience = null!;
    private TestHost? host;
    private string step = "start";

    /// <summary>The class's name without "Scene".</summary>
    public string Name => GetType().Name.EndsWith("Scene") ? GetType().Name[..^"Scene".Length] : GetType().Name;

    /// <summary>The one given to <see cref="Use"/>, or else an empty one.</summary>
    protected TestHost Host => host ?? Use(new TestHost());

    public static List<TestScene> All() =>
    [
        .. typeof(TestScene).Assembly.GetTypes()
            .Where(type => type is { IsAbstract: false, IsPublic: true } && type.IsAssignableTo(typeof(TestScene)))
            .Select(type => (TestScene)Activator.CreateInstance(type)!)
            .OrderBy(scene => scene.Name, StringComparer.Ordinal),
    ];

    public static TestScene? Find(string name) => All().Find(scene => scene.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Throws <see cref="SceneFailure"/> if a step fails or an error is logged.</summary>
    public void Run(IAudience watching)
    {
        audience = watching;
        try
        {
            Play();
            audience.OnEnd(Host);
            Check("nothing logs an error", !Host.Problems.Any());
        }
        catch (SceneLeft)
        {
        }
        catch (Exception failure)
        {
            audience.OnFailure();
            var problems = string.Concat(host?.Problems.Take(5).Select(line => $"\n{line}") ?? []);
            throw new SceneFailure($"{Name}, step '{step}': {failure.Message}{problems}", failure);
        }
        finally
        {
            host?.Dispose();
            host = null;
        }
    }

    protected abstract void Play();

    /// <summary>Plays on with this host, such as one that has booted the game. The scene disposes it.</summary>
    protected T Use<T>(T newHost)
        where T : TestHost
    {
        host = newHost;
        audience.OnHost(newHost);
        return newHost;
    }

    /// <summary>Names what follows.</summary>
    protected void Step(string name)
    {
        step = name;
        audience.OnStep(name);
    }

    /// <summary>Steps a frame and names how it looks. Where pictures are asked for, it is written as OUT-name.png.</summary>
    protected void Picture(string name)
    {
        Host.Frames();
        audience.OnPicture(Host, name);
    }

    protected void Check(string expectation, bool holds)
    {
        if (!holds)
            throw new InvalidOperationException($"Expected: {expectation}.");
    }

    /// <summary>Shows the rectangles on a new canvas, over a plain colour if one is given.</summary>
    protected UiRect Show(Color? ground, params UiRect[] content)
    {
        var canvas = new UiRect("Canvas") { new Canvas() };
        if (ground is { } color)
            canvas.Add(new UiRect("Ground") { new Image { Color = color } }.Stretch());
        canvas.Add(content);
        return Host.Add(canvas);
    }
}

public sealed class SceneFailure(string message, Exception cause) : Exception(message, cause);

/// <summary>Thrown out of a frame to end a scene before its last step.</summary>
internal sealed class SceneLeft : Exception;
