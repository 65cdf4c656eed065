using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Game.DevTools;

/// <summary>Names the configurations in use over the start-up page. Players of a release see nothing of it, unless they have chosen one.</summary>
public sealed class StartupCheatsOverlay : SMUIOverlay
{
    public SceneObject Panel { get; init; } = null!;

    public Label Info { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        UpdateState();
    }

    public override void OnShow() => UpdateState();

    public void UpdateState()
    {
        var (connection, app) = (BuildConfigurations.ConnectionBuildConfig.GetConfig(), BuildConfigurations.AppBuildConfig.GetConfig());
        Info.Text = $"connection: {connection?.Name}\nappConfig: {app?.Name}\n";
        Panel.Active = Development.IsOn
            || connection != BuildConfigurations.ConnectionBuildConfig.GetConfigLive()
            || app != BuildConfigurations.AppBuildConfig.GetConfigLive();
    }
}
