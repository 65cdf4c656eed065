/*
 * Holds the keys and switches that UserAcquisitionService reads when it starts the services.
 * Instance loads the asset by this class's name at each access and throws if there is none, so
 * asset and class must be renamed together.
 */
namespace Tidecall.Game.Analytics;

public sealed class UserAcquisitionSettings : Asset
{
    public const string LogTag = "User Acquisition", LogColor = "#ffc640";

    public static UserAcquisitionSettings Instance => Resources.Load<UserAcquisitionSettings>(nameof(UserAcquisitionSettings))
        ?? throw new NullReferenceException("No UserAcquisitionSettings found in the application's resources.");

    public string AppsFlyerDevKey { get; init; } = "";

    public string AppsFlyerAppId { get; init; } = "";

    /// <summary>Without it there are no invitation links.</summary>
    public string AppsFlyerOneLinkTemplateId { get; init; } = "";

    public bool FirebaseAutoStart { get; init; }

    public bool FacebookAutoStart { get; init; }
}
