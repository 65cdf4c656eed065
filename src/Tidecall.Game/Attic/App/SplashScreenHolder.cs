/*
 * Picks a sprite on the first read and keeps it until Free, after which the next read picks again.
 * With no sprites the result is null, and each read looks anew.
 */
namespace Tidecall.Game.Attic;

/// <summary>One splash picture, chosen at random when first asked for.</summary>
public static class SplashScreenHolder
{
    private const string SplashScreenPath = "ResourcesAssets/SplashScreens";

    private static Sprite? splashScreen;

    public static Sprite? SplashScreen =>
        splashScreen ??= Resources.LoadAll<Sprite>(SplashScreenPath) is { Count: > 0 } all ? all[Rng.Range(0, all.Count)] : null;

    public static void Free()
    {
        if (splashScreen is null)
            return;
        // LoadAll brought in the whole folder, so every path is unloaded, not just the chosen one.
        foreach (var path in Resources.PathsIn(SplashScreenPath))
            Resources.Unload(path);
        splashScreen = null;
    }
}
