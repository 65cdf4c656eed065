namespace Tidecall.Game.Navigation;

/// <summary>Objects and templates that live for as long as the game, or a shown state, asks for them.</summary>
public sealed class ContextDescription : Asset
{
    public List<ClassTypeContainer> Classes { get; init; } = [];

    public List<SceneObject> Templates { get; init; } = [];
}

/// <summary>A type in authored data. Since that may come from outside, it can name only classes that are made for contexts.</summary>
public sealed class ClassTypeContainer : IData
{
    public string TypeName { get; init; } = "";

    public Type? ClassType => Type.GetType(TypeName) is { } type && type.IsAssignableTo(typeof(ISMContextClass)) ? type : null;

    public static ClassTypeContainer Of<T>() where T : ISMContextClass, new() =>
        new() { TypeName = $"{typeof(T).FullName}, {typeof(T).Assembly.GetName().Name}" };
}

public interface ISMContextClass
{
    void Init();

    /// <summary>Is given the argument of every load that has one.</summary>
    void Feed(object argument);
}

/// <summary>The parent of the contexts' templates.</summary>
public sealed class SMContextContainer : Component
{
    protected override void OnStarted() => ScreenManager.Instance?.Subscribe(this);
}
