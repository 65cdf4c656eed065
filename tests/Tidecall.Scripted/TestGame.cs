using System.Diagnostics;
using Tidecall.Game.App;
using Tidecall.Game.Config;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;

namespace Tidecall.Scripted;

/// <summary>The whole game without a window, on a fake clock. Two in turn on one data folder are a restart of the program.</summary>
public partial class TestGame(string? dataFolder = null, DateTime? startTime = null, params string[] arguments)
    : TestHost(dataFolder, startTime, arguments: arguments)
{
    /// <summary>A service of the innermost live scope.</summary>
    public T Service<T>() => Env.Di.Resolve<T>();

    /// <summary>Starts the program. Resources that a test wants otherwise must be overridden before.</summary>
    /// <param name="signedIn">A device that nobody has signed in on becomes a guest's, so that the login panel is not asked for.</param>
    public TestGame Start(bool signedIn = true)
    {
        GameProgram.Start();
        if (signedIn && new PreferencesAuthTokenProvider(new EngineLogger()) is { AuthCredentials: null } credentials)
            credentials.SetAuthCredentials(AuthProviderData.Guest(""));
        return this;
    }

    /// <summary>
    /// Like <see cref="TestHost.RunUntil"/> for the time while a session loads: until its configuration is parsed, which
    /// worker threads do, the frames wait for them instead of running away.
    /// </summary>
    public void LoadUntil(Func<bool> condition, float seconds = 60)
    {
        var watch = Stopwatch.StartNew();
        while (!condition() && !LacksService && Env.Di.TryResolve<Model>() is not { IsReady: true } && watch.Elapsed.TotalSeconds < seconds)
        {
            Frames();
            Thread.Sleep(2);
        }

        RunUntil(() => condition() || (Scenes.Get(Service<ScenesList>().Main) is null && Idle()), seconds);

        static bool Idle()
        {
            Thread.Sleep(1);
            return false;
        }
    }
}
