using Tidecall.Game.Navigation;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>A popup's argument that carries the reward which the popup shows.</summary>
public interface IRewardPopupData
{
    RewardData? Reward { get; }
}

/// <summary>A popup's argument that tells how a battle went.</summary>
public interface IBattleResult : IRewardPopupData
{
    StartBattleInfo Battle { get; }
}

/// <summary>A wish to show a popup: a named one with its argument, or whichever fits a pending reward.</summary>
public readonly record struct ShowPopupRequest : IRewardPopupData
{
    public ShowPopupRequest(RewardData rewardFromBuffer) => RewardFromBuffer = rewardFromBuffer;

    private ShowPopupRequest(string smItemName, object? argument) => (SmItemName, Argument) = (smItemName, argument);

    public string? SmItemName { get; }

    public object? Argument { get; }

    public RewardData? RewardFromBuffer { get; }

    public RewardData? Reward => RewardFromBuffer ?? (Argument as IRewardPopupData)?.Reward;

    public RewardSource? Source => Reward?.RewardContext?.Source;

    public static ShowPopupRequest For<T>(SMPopupItemName<T> popup, T argument) => new(popup, argument);

    public string GetSource() => $"{SmItemName}:{Source}:{Reward?.Id}";

    public string ShortToString(int priority) => $"{GetSource()}:{priority}";

    public override string ToString() => $"ShowPopupRequest:{GetSource()}";
}
