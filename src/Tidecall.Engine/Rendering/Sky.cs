namespace Tidecall.Engine;

/// <summary>Gives the world its light, haze and sky while it is the latest of its kind to be switched on.</summary>
public sealed class Sky : Component
{
    [Authored]
    public Atmosphere Atmosphere { get; set; } = null!;

    protected override void OnEnabled() => RenderWorld.Current.Skies.Add(this);

    protected override void OnDisabled() => RenderWorld.Current.Skies.Remove(this);
}
