namespace Tidecall.Game.Bundles;

/// <summary>Error points. From 3 on attempts are slowed down, and at 10 they end until somebody asks anew.</summary>
public sealed class CumulativeErrors
{
    public const int SmallErrorPoints = 1, MediumErrorPoints = 5, BigErrorPoints = 10;
    public const int ConsecutiveErrorPointsThreshold = 3, MaxCumulativeErrorPoints = 10;

    public int Points { get; private set; }

    public bool HasErrors => Points > 0;

    public bool HasConsecutiveErrors => Points >= ConsecutiveErrorPointsThreshold;

    public bool IsCompromised => Points >= MaxCumulativeErrorPoints;

    public void Add(int points) => Points += points;

    public void Compromise() => Points = MaxCumulativeErrorPoints;

    public void ClearErrorPoints() => Points = 0;

    public override string ToString() => $"ErrorPoints: {Points}";
}
