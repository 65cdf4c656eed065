namespace Tidecall.Game.Net;

/// <summary>Finds a settings asset among the resources, where each flavour has a folder: Dev, Staging, Playtest and Live.</summary>
/// <param name="saveKey">The preference that holds a choice made during development.</param>
/// <param name="option">A command-line option whose value names the flavour to use in place of the live one.</param>
public sealed class BuildConfig<T>(string folder, string saveKey, string? option = null) where T : Asset
{
    private static readonly string[] Flavours = ["Dev", "Staging", "Playtest", "Live"];

    public string SaveKey => saveKey;

    /// <exception cref="StartFailure">The command line names a flavour that there isn't.</exception>
    public T? GetConfig() => ChosenFlavour() is { } flavour ? First(flavour) : GetConfigLive();

    public T? GetConfigStaging() => GetOrLive("Staging");

    public T? GetConfigPlaytest() => GetOrLive("Playtest");

    public T? GetConfigLive()
    {
        var config = First("Live");
        if (config is null)
            PlatformLog.Error($"there are no available live configs of type {typeof(T).Name}: abort!");
        return config;
    }

    public List<T> GetAllConfigs() => [.. Flavours.SelectMany(flavour => Resources.LoadAll<T>($"{folder}/{flavour}"))];

    public bool IsInUseConfig(T config) => config == GetConfig();

    private T? First(string flavour) => Resources.LoadAll<T>($"{folder}/{flavour}").FirstOrDefault();

    private T? GetOrLive(string flavour)
    {
        if (First(flavour) is { } config)
            return config;

        PlatformLog.Warning(
            $"there are no available {flavour.ToLowerInvariant()} configs of type {typeof(T).Name}: fallback to live configuration...");
        return GetConfigLive();
    }

    private string? ChosenFlavour()
    {
        var choice = Device.Current.Arguments.SkipWhile(argument => argument != option).Take(2).ToList();
        if (choice.Count == 0)
            return null;

        var known = Flavours.Where(flavour => First(flavour) is not null).ToList();
        return known.Find(flavour => flavour.Equals(choice.ElementAtOrDefault(1), StringComparison.OrdinalIgnoreCase))
            ?? throw new StartFailure($"{option} needs one of these names: {string.Join(", ", known).ToLowerInvariant()}.");
    }
}
