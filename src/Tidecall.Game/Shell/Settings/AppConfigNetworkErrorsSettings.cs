using static Tidecall.Proto.ServerError.Types;

namespace Tidecall.Game.Shell;

/// <summary>How server errors are met until the configuration, with its error rules, is loaded: so for every error of a login.</summary>
public sealed class AppConfigNetworkErrorsSettings : Asset
{
    public bool ShowErrorPopupByDefault { get; init; } = true;

    public List<Code> NeedRestartErrorCodes { get; init; } = [];

    /// <summary>The only list that still counts once the configuration is loaded.</summary>
    public List<Code> ForceUpgradeCodes { get; init; } = [];

    public List<Code> ShowErrorPopupCodes { get; init; } = [];

    public List<Code> IgnoreErrorPopupCodes { get; init; } = [];

    public bool NeedUpgradeClient(Code code) => ForceUpgradeCodes.Contains(code);

    /// <summary>A panel of its own tells the player, and leads on. So a login that is refused with it isn't tried again.</summary>
    public bool SpeaksForItself(Code code) => code == Code.PlayerIsBanned || NeedUpgradeClient(code);

    public bool NeedAutoRestart(Code code) => NeedRestartErrorCodes.Contains(code);

    public bool NeedToShowErrorPopup(Code code) =>
        (ShowErrorPopupByDefault || ShowErrorPopupCodes.Contains(code)) && !IgnoreErrorPopupCodes.Contains(code);
}
