/*
 * Chooses the application's configuration and applies it to the platform log, the assertions, the
 * logger and the device. Apply does this in one pass and keeps its choice in Config, which is null
 * until then.
 */
using Tidecall.Game.DevTools;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>Applies the <see cref="AppConfig"/> once, when the process starts.</summary>
public sealed class AppConfigHandler : Component
{
    /// <summary>Takes the place of the live configuration in an editor with the developer tools on.</summary>
    public AppConfig? OverrideConfig { get; init; }

    public AppConfig Config { get; private set; } = null!;

    public void Apply(Logger logger)
    {
        // The override counts only in an editor with cheats enabled; otherwise, or when none is
        // set, the build's configuration is taken. With neither, this throws before any setting
        // has changed.
        Config = (Fake.IsEditor && Fake.CheatsEnabled ? OverrideConfig : null) ?? BuildConfigurations.AppBuildConfig.GetConfig()
            ?? throw new MissingContentException("AppConfigurations/Live");
        PlatformLog.Info($"Applying config {Config.Name}");
        foreach (var setting in Config.LogSettings)
            PlatformLog.SetStackTraceMode(setting.LogType, setting.StackTraceLogType);
        Assert.OverrideThrowExceptions = Config.OverrideAssertionsThrowExceptions;
        logger.MinSeverity = Config.LoggingSeverityLevel;
        CapScreenHeight(Device.Current, Config.MaxReferenceScreenHeight);
        Device.Current.KeepAwake = true;
        if (Config.HideFpsMeter)
            Scenes.Find<FpsMeter>(includeInactive: true)?.Object.Destroy();
        // These are the build's configurations, so the name logged here differs from Config's when
        // an override is in use.
        var (app, connection) = (BuildConfigurations.AppBuildConfig.GetConfig(), BuildConfigurations.ConnectionBuildConfig.GetConfig());
        logger.LogRelease(LogLevel.Log, $"AppConfigHandler: {app?.Name} | {connection?.Name}");
    }

    private static void CapScreenHeight(Device device, int cap)
    {
        var size = device.ScreenSize;
        // A cap below 1 means no cap, and a screen no taller than the cap stays as it is.
        // Otherwise the width shrinks in proportion: 2000 x 1000 with a cap of 500 becomes 1000 x
        // 500.
        if (cap < 1 || cap >= size.Y)
            return;
        PlatformLog.Info($"Screen was: {size.X} x {size.Y}");
        (device.ScreenSize, device.FullScreen) = (new Vector2((int)(size.X / size.Y * cap), cap), true);
        PlatformLog.Info($"Screen now is: {device.ScreenSize.X} x {device.ScreenSize.Y}");
    }
}
