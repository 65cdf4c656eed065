namespace Tidecall.Game.Attic;

/// <summary>A frame after it starts, gathers the labels below it under one parent, where they are drawn together.</summary>
public sealed class MoveText : Component
{
    public const string IgnoreTag = "IgnoreMoveText";

    public SceneObject TextParent { get; init; } = null!;

    protected override void OnStarted() => Move().Forget();

    private async Task Move()
    {
        await Wait.NextFrame(DestroyToken);
        foreach (var label in Object.GetAllBelow<Label>(includeInactive: true).Where(label => label.Object.Tag != IgnoreTag))
        {
            label.Object.Active = label.Object.ActiveInHierarchy;
            label.Object.SetParent(TextParent, keepWorldPlacement: true);
        }
    }
}

/// <summary>Moves labels away from their element, and back, on request.</summary>
public sealed class MoveTextReparent : Component
{
    public SceneObject TextParent { get; init; } = null!;

    public SceneObject[] Children { get; init; } = [];

    public void Reparent() => MoveTo(TextParent, "reparenting: ");

    public void Restore() => MoveTo(Object, "restoring: ");

    private void MoveTo(SceneObject parent, string note)
    {
        foreach (var child in Children)
        {
            PlatformLog.Info(note + child.Name);
            child.SetParent(parent, keepWorldPlacement: true);
        }
    }
}
