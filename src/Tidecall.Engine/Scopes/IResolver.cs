namespace Tidecall.Engine;

/// <summary>The services of one scope and of those around it. Every scope offers itself under this contract.</summary>
public interface IResolver
{
    /// <summary>A list type (<c>IReadOnlyList&lt;T&gt;</c>) gives all services of T in the order of registration.</summary>
    object Resolve(Type type);

    bool IsRegistered(Type type);

    /// <summary>Fills the members marked with <see cref="InjectAttribute"/>: fields and properties, then methods.</summary>
    void Inject(object target);
}

/// <summary>An entry point's hook: once, while its scope is built.</summary>
public interface IInitializable
{
    void Initialize();
}

/// <summary>An entry point's hook: once, in the first frame after its scope was built, after the components have started.</summary>
public interface IStartable
{
    void Start();
}

/// <summary>An entry point's hook: every frame, after the components' updates.</summary>
public interface ITickable
{
    void Tick();
}

/// <summary>An entry point's hook: every frame, after the late updates and late waits.</summary>
public interface ILateTickable
{
    void LateTick();
}
