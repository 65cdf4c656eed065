namespace Tidecall.Game.World;

/// <summary>Chooses between the standard bloom, which is the default, and the cheap one.</summary>
public sealed class RenderingManager : Component
{
    private BloomState bloomState;

    public enum BloomState { Off, Cheap, Quality }

    public RenderFeature BloomFeature { get; init; } = null!;

    public RenderSetup PostProfile { get; init; } = null!;

    /// <summary>Goes on to the next state and returns its name.</summary>
    public string AlternateBloom()
    {
        bloomState = (BloomState)(((int)bloomState + 1) % 3);
        Apply(bloomState);
        return bloomState.ToString();
    }

    protected override void OnStarted() => Apply(BloomState.Quality);

    private void Apply(BloomState state) =>
        (PostProfile.HasBloom, BloomFeature.IsActive) = (state == BloomState.Quality, state == BloomState.Cheap);
}
