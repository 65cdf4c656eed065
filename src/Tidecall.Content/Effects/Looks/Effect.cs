using Tidecall.Game.BattleActions;

namespace Tidecall.Content.Effects;

/// <summary>Makes templates for graphs to spawn. Each is stored once and has one pool, however many graphs use it.</summary>
internal static class Effect
{
    public static BattleActionAsset Of(string name, params Component[] parts) => Of(Piece(name, parts));

    public static BattleActionAsset Of(SceneObject root) => ContentWriter.Share($"Effects/{root.Name}", root).Add(new BattleActionAsset());

    /// <summary>It lasts as long as its clip.</summary>
    public static BattleActionAsset Timed(SceneObject root, ClipBuilder clip)
    {
        root.AddTimeline(clip);
        return Of(root);
    }

    /// <summary>Its clip starts whenever it is spawned; something else ends it.</summary>
    public static BattleActionAsset Moving(SceneObject root, ClipBuilder clip)
    {
        root.AddAnimation(clip);
        return Of(root);
    }

    public static SceneObject Piece(string name, params Component[] parts)
    {
        var piece = new SceneObject(name);
        foreach (var part in parts)
            piece.Add(part);
        return piece;
    }
}
