using Tidecall.Game.Meta;

namespace Tidecall.Game.UI;

/// <summary>A popup that shows a reward. If that is still pending when the popup closes, it is consumed.</summary>
public interface IRewardPopup
{
    IRewardPopupData? RewardData { get; }
}
