/*
 * Turns a class type, alone or with a gender, into rows of the configuration by way of the model's
 * cache.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

public static class CharacterClassExtensions
{
    /// <summary>A class that only a newer server knows looks like the first of ours.</summary>
    public static CharacterClassEntry GetClass(this ClassType type, Model model)
    {
        if (model.Cache.CharacterClass[type] is { } known)
            return known;

        PlatformLog.Warning($"The configuration has no class {type}.");
        return model.CharacterClasses[0];
    }

    public static CharacterClassAssetsEntry GetClassAssets(this ClassType type, Gender gender, Model model) =>
        model.Cache.CharacterClassAsset[(type, gender)];

    /// <summary>
    /// Without a model, the one registered in the container is used, so that has to be set up
    /// first.
    /// </summary>
    public static CharacterClassAssetsEntry GetClassAssets(this CharacterClassEntry entry, Gender gender, Model? model = null) =>
        entry.Type.GetClassAssets(gender, model ?? Env.Di.Resolve<Model>());
}
