namespace Tidecall.Game.World;

/// <summary>Shines from the moment the last boss of its sea has fallen.</summary>
public sealed class Lighthouse : Component
{
    private IVoyage? voyage;

    /// <summary>The number of its sea's last stage.</summary>
    public int LastStage { get; init; }

    /// <summary>All that is seen only while it shines.</summary>
    public SceneObject Light { get; init; } = null!;

    // Scenery is copied without injection.
    protected override void OnCreated() => voyage = Scope.Innermost?.TryResolve<IVoyage>();

    protected override void OnUpdate() => Light.Active = voyage?.StagesBeaten >= LastStage;
}
