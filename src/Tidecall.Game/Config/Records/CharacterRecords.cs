using Tidecall.Battle;
using Tidecall.Proto;

namespace Tidecall.Game.Config;

public sealed class CharacterClassEntry : BaseModelItem
{
    public ClassArchetype Archetype { get; init; }
    public ClassType Type { get; init; }
    public Gender DefaultGender { get; init; }

    [ModelProperty("rpgEngineEntityDataId")]
    public RpgEngineEntityDataEntry RpgEngineData { get; init; } = null!;

    /// <summary>Without one, no new hero of the class can be created.</summary>
    [ModelProperty("classCardId")]
    public CharacterClassCardEntry? ClassCardEntry { get; init; }
}

public sealed class CharacterClassCardEntry : BaseModelItem, IBundleEntry
{
    public string AssetBundle { get; init; } = "";
    public string AssetName { get; init; } = "";
}

/// <summary>How a class and gender look. Documents have the bundle and asset columns crossed, so the keys are too.</summary>
public sealed class CharacterClassAssetsEntry : BaseModelItem, IDisplayItem
{
    public ClassType ClassType { get; init; }
    public Gender Gender { get; init; }

    [ModelProperty("assetName")]
    public string AssetBundle { get; init; } = "";

    [ModelProperty("assetBundle")]
    public string AssetName { get; init; } = "";

    [ModelProperty("rideAssetName")]
    public string RideAssetBundle { get; init; } = "";

    [ModelProperty("rideAssetBundle")]
    public string RideAssetName { get; init; } = "";

    [ModelProperty("name"), TextKey]
    public string Title { get; init; } = "";

    [TextKey]
    public string Description { get; init; } = "";
}

public sealed class CharacterLevelEntry : BaseModelItem
{
    public int Level { get; init; }

    /// <summary>The total experience at which the next level is reached.</summary>
    [ModelProperty("expToNextLevel")]
    public long NeededExpForNextLevel { get; init; }
}

public sealed class CharacterLevelStatsEntry : BaseStatsEntry
{
    public int Level { get; init; }
    public ClassType ClassType { get; internal set; }
}
