using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>The spot of a battle without a boss.</summary>
public sealed class FishingSpot : FishingSpotBase
{
    private bool isHighlightPlaying;

    public VFX_FishSpot? VfxFishSpot { get; init; }

    /// <summary>The highlight plays while the spot is farther ahead than this.</summary>
    public float HighlightDistance { get; init; }

    public void ShowHighlight()
    {
        if (isHighlightPlaying)
            return;

        isHighlightPlaying = true;
        VfxFishSpot?.Play();
    }

    public void HideHighlight()
    {
        if (!isHighlightPlaying)
            return;

        isHighlightPlaying = false;
        VfxFishSpot?.Stop();
    }

    protected override void OnUpdate()
    {
        if (Object.Position.Z > HighlightDistance)
            ShowHighlight();
        else
            HideHighlight();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        isHighlightPlaying = false;
        VfxFishSpot?.End();
    }
}
