using Tidecall.Game.App;
using Tidecall.Game.Config;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

public static class CharacterClassExtensions
{
    public static CharacterClassEntry GetClass(this ClassType type, Model model) =>
        model.Cache.CharacterClass[type] ?? throw new KeyNotFoundException($"The configuration has no class {type}");

    public static CharacterClassAssetsEntry GetClassAssets(this ClassType type, Gender gender, Model model) =>
        model.Cache.CharacterClassAsset[(type, gender)] ?? throw new KeyNotFoundException($"The configuration has no {gender} {type}");

    public static CharacterClassAssetsEntry GetClassAssets(this CharacterClassEntry entry, Gender gender, Model? model = null) =>
        entry.Type.GetClassAssets(gender, model ?? Env.Di.Resolve<Model>());
}
